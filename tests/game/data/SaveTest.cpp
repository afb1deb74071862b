/*
 * Exercises saving and loading of the player's data with files in the game's data folder.
 * SaveDataManager reads the file with Load and writes it with Save, while SaveDataAccesser handles
 * a named file directly, so the tests can plant other contents or look at the disk without the
 * manager. The manager is shared, and its save_name_suffix chooses the file that the next Load or
 * Save uses. The tests cover invalid values, restarts, damaged files, a full disk and a process
 * killed while it saves.
 */
#include "engine/files/Cipher.h"
#include "engine/files/DataFolder.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"

#include <csignal>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace solvane;

namespace {

Ref<SaveDataManager> Saves() { return SaveDataManager::instance(); }

// The camera and input settings from another version of the game, as a part of `OtherSave`.
struct OtherControlSettings {
    bool is_flip_vertical = true;
    int camera_shake_id = 7;
    int camera_rotaion_id = 1;
    int use_device = -1;
    FIELDS(OtherControlSettings, is_flip_vertical, camera_shake_id, camera_rotaion_id, use_device)
};
// A save file of another version of the game, with some values that this version doesn't allow.
struct OtherSave {
    std::string device_token = "a secret";
    // Three volumes where the game has four: the fourth must come from the defaults.
    SoundParameter sound_data = {{{4, true}, {11, true}, {-1, false}}};
    GraphicsParameter graphics_data = {5, 60};
    BrightnessParameter brightness_data = {-3};
    OtherControlSettings operation_data;
    LanguageParameter language_data = {3, "xx"};
    // JSON that breaks off in the middle, so it can't be parsed and must be replaced by an empty
    // text.
    std::string input_setting = "{\"bindings\":[{";
    FIELDS(OtherSave, device_token, sound_data, graphics_data, brightness_data, operation_data, language_data,
           input_setting)
};

}

TEST_CASE("valid settings from another version of the game are kept, and invalid settings are reset") {
    Game game;
    SaveDataAccesser::Save("sv_save", OtherSave());
    Saves()->Load();
    CHECK(PlayerData().web.device_token == "a secret");
    const auto& volume = PlayerData().sound_data.volume;
    REQUIRE(volume.size() == 4);
    // A volume out of range goes back to 10 instead of being clamped, as -1 becomes 10 and not 0.
    // The mute flag beside it is kept: the 11 becomes 10 but stays muted.
    const SoundParameter::Volume expected[] = {{4, true}, {10, true}, {10, false}, {10, false}};
    for (size_t i = 0; i < 4; ++i) {
        CHECK(volume[i].volume_value == expected[i].volume_value);
        CHECK(volume[i].is_mute == expected[i].is_mute);
    }
    CHECK(PlayerData().graphics_data.quality == 1);
    CHECK(PlayerData().graphics_data.framerate == 60);
    CHECK(PlayerData().brightness_data.brightness == 1);
    const OperationParameter& operation = PlayerData().operation_data;
    CHECK(operation.is_flip_vertical);
    CHECK(operation.camera_shake_id == 2);
    CHECK(operation.camera_rotaion_id == 1);
    CHECK(operation.use_device == 0);
    CHECK(PlayerData().language_data.lang == "ja");
    CHECK(PlayerData().notice_data.is_send_notice);
    CHECK(PlayerData().input == "");
}

TEST_CASE("the save file is kept when the game restarts, and each server has a separate save file") {
    KeptFolder folder;
    {
        // No line in this block calls Save. The values set below must be in the file by the time
        // this Game object is destroyed at the end of the block, because the second Game reads
        // them from the same folder.
        Game game({.dataFolder = folder.path});
        Saves()->Load();
        CHECK(Saves()->IsExistsSaveData());
        CHECK_FALSE(PlayerData().user.IsCreateUserData());
        PlayerData().web.device_token = "a secret";
        PlayerData().user.player_id = 1234567890123456789;
        PlayerData().sound_data.volume[0] = {7, false};
        PlayerData().sound_data.volume[3] = {7, true};
        PlayerData().play_log = {{"quest", 3}};
        PlayerData()._verified_product_transaction_id_list = {"t1", "t2"};
        GameDataAccessor::instance()->game->continued = {.valid = true, .player_position = {1.5f, -2, 0.1f}};
        GameDataAccessor::instance()->badge->info->gacha.AddConfirmedGachaId(5);
        CHECK(DataFolder::Read("sv_save").find("secret") == std::string::npos);
    }
    Game game({.dataFolder = folder.path});
    Saves()->Load();
    CHECK(PlayerData().web.device_token == "a secret");
    CHECK(PlayerData().user.player_id == 1234567890123456789);
    CHECK(PlayerData().play_log.at(0).num == 3);
    CHECK(PlayerData()._verified_product_transaction_id_list.size() == 2);
    CHECK(GameDataAccessor::instance()->game->continued.player_position == glm::vec3(1.5f, -2, 0.1f));
    CHECK(GameDataAccessor::instance()->badge->info->gacha.gacha_id_list == std::vector{5});
    // Load also passes the volumes on to the SoundManager: 7 of 10 gives 0.7. The muted category
    // gives 0 although its stored volume is 7 as well.
    CHECK(SoundManager::instance()->GetCategoryVolume(SoundManager::VolumeCategory::Bgm) ==
          doctest::Approx(0.7));
    CHECK(SoundManager::instance()->GetCategoryVolume(SoundManager::VolumeCategory::Voice) == 0);

    Saves()->save_name_suffix = "_stg";
    Saves()->Load();
    CHECK_FALSE(PlayerData().IsActiveAccount());
    CHECK(PlayerData().sound_data.volume[0].volume_value == 10);
    PlayerData().web.device_token = "another";
    Saves()->Save();
    Saves()->save_name_suffix = "";
    Saves()->Load();
    CHECK(PlayerData().web.device_token == "a secret");

    // Some data outlive the deletion of the save file.
    PlayerData().tutorial_skip = true;
    Saves()->Save();
    Saves()->DeleteSaveData();
    Saves()->InitializeSaveData();
    Saves()->Load();
    CHECK_FALSE(PlayerData().IsActiveAccount());
    CHECK(PlayerData().play_log.empty());
    CHECK(PlayerData().tutorial_skip);
    CHECK(PlayerData()._verified_product_transaction_id_list.size() == 2);
}

TEST_CASE("an unreadable save file is renamed, and the game creates a new save file") {
    Game game;
    PlayerData().web.device_token = "a secret";
    Saves()->Save();
    std::string good = DataFolder::Read("sv_save"), flipped = good;
    // Changes a single bit, so the length stays right and the damage shows only in the contents.
    flipped[good.size() / 2] ^= 1;
    SaveDataAccesser::Save("list", ReviewInfo{"host", "files"});
    int number = 0;
    // The cases in order: empty, cut to at most half at a multiple of 16 bytes (160 bytes would
    // leave 80), one byte short, one bit changed, plain text, a well-formed file of another type,
    // and random bytes.
    for (const std::string& bad :
         {std::string(), good.substr(0, 16 * (good.size() / 32)), good.substr(0, good.size() - 1), flipped,
          std::string("no save at all"), DataFolder::Read("list"), RandomBytes(160)}) {
        ++number;
        CAPTURE(number);
        DataFolder::Write("sv_save", bad);
        Saves()->Load();
        CHECK_FALSE(PlayerData().IsActiveAccount());
        // Earlier copies must stay, so the names count up: sv_save.damaged, then sv_save.damaged2
        // and so on up to sv_save.damaged7.
        std::string aside = number == 1 ? "sv_save.damaged" : fmt::format("sv_save.damaged{}", number);
        REQUIRE(DataFolder::Exists(aside));
        CHECK(DataFolder::Read(aside) == bad);
        PlayerData().web.device_token = "a secret";
        Saves()->Save();
        Saves()->Load();
        CHECK(PlayerData().IsActiveAccount());
    }
    // DeleteSaveData must also delete the damaged save files, which were renamed above, and the save file of
    // the story.
    SaveDataAccesser::Save("sv_save_story", OtherSave());
    Saves()->DeleteSaveData();
    for (const std::string& file : DataFolder::List(""))
        CHECK_FALSE(file.starts_with("sv_save"));
}

TEST_CASE("on a full disk the old save file is kept, and the game continues") {
    Game game;
    PlayerData().web.device_token = "a secret";
    Saves()->Save();
    LoggedErrors errors;
    // The limit on file sizes simulates a full disk.
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    rlimit small = limit;
    // Only the soft limit is lowered, so the process may raise it again below without special
    // rights.
    small.rlim_cur = 100;
    // By default this signal ends the process when a write exceeds the limit. If it is ignored,
    // the write fails with an error instead, as on a full disk.
    auto before = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    PlayerData().web.device_token = "a newer one";
    Saves()->Save();
    CHECK(errors.texts.size() == 1);
    // While the file can't be written, the data in memory are used.
    Saves()->Load();
    CHECK(PlayerData().web.device_token == "a newer one");
    // Reads the file itself, since PlayerData shows what is in memory.
    const auto saved = [] { return SaveDataAccesser::Load<SaveData>("sv_save").device_token; };
    CHECK(saved() == "a secret");
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, before);
    Saves()->Save();
    CHECK(saved() == "a newer one");
    // After a successful save, Load reads the file again. Write other data to the file to see that.
    SaveDataAccesser::Save("sv_save", OtherSave());
    Saves()->Load();
    CHECK(PlayerData().web.device_token == "a secret");

    // This folder makes the next save fail, so the player's data remain only in memory.
    DataFolder::CreateFolder("sv_save.writing/full");
    Saves()->Save();
    // The suffix selects another server's save file, so Load must not use the data in memory.
    Saves()->save_name_suffix = "_stg";
    Saves()->Load();
    CHECK_FALSE(PlayerData().IsActiveAccount());
}

TEST_CASE("a process killed while saving leaves a complete save file") {
    Game game;
    // Makes the file longer, so a kill is more likely to fall in the middle of a write.
    PlayerData().team_conflict_opponent_list.resize(500);
    Saves()->Save();
    std::set<int> seen;
    for (int round = 1; round <= 10; ++round) {
        std::string before = DataFolder::Read("sv_save");
        // The child works on its own copy of the memory but in the same folder, so the parent sees
        // the child's saves only through the file.
        pid_t child = fork();
        if (child == 0)
            for (;;) {
                // The name and the channel id are set from the same round, so a file that mixes
                // two rounds shows up in the comparison below.
                PlayerData().user.user_name = std::to_string(round);
                PlayerData().multi_channel_id = round;
                Saves()->Save();
            }
        // Wait for the child process's first save, and kill the process some milliseconds later.
        for (int i = 0; i < 1000 && DataFolder::Read("sv_save") == before; ++i)
            usleep(1000);
        // The delay grows from 1 to 10 ms, so the kills fall at different points of a save.
        usleep(useconds_t(1000 * round));
        kill(child, SIGKILL);
        // Waits until the child is gone, so that it can't write the file during Load.
        waitpid(child, nullptr, 0);
        Saves()->Load();
        CHECK(PlayerData().team_conflict_opponent_list.size() == 500);
        CHECK(PlayerData().user.user_name ==
              (PlayerData().multi_channel_id ? std::to_string(PlayerData().multi_channel_id) : ""));
        seen.insert(PlayerData().multi_channel_id);
    }
    // Make sure that some processes had saved before they were killed.
    CHECK(seen.size() > 2);
    CHECK_FALSE(DataFolder::Exists("sv_save.damaged"));
}
