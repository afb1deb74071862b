#include "engine/assets/Catalogue.h"
#include "engine/audio/CueSheet.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/adventure/engine/DownloadVoicePopup.h"
#include "game/core/DownloadManager.h"
#include "game/net/api/CommonRecords.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// A game whose server offers the voices of the first quest.
struct VoicesGame : Game {
    VoicesGame() {
        const std::string bytes = PackBundle({{"Sound/voice_1001", std::string(5000, 'x')}});
        CatalogueFile catalogue;
        catalogue.bundles.push_back({"voices", ToHex(Md5(bytes)), int64_t(bytes.size()), "voices.bundle"});
        catalogue.assets = {{"Sound/voice_1001", {"Voice_1001"}, {"voices"}}};
        const std::string text = ToJson(catalogue);
        server.SetFile("/assets/catalogue.json", text);
        server.SetFile("/assets/catalogue.hash", ToHex(Md5(text)));
        SetVoices(bytes);
        Run(DownloadManager::InitializeAssetCatalog());
        PlayerData().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
    }
    void SetVoices(std::optional<std::string> bytes) { server.SetFile("/assets/voices.bundle", bytes); }
    // Returns whether the player was asked about the download. `takes` is the player's answer.
    bool IsAsked(bool takes) {
        const Task<> check = AdventureDownloadVoice::CheckAdvVoiceDL(nullptr);
        if (!Until([&] { return check.IsDone() || Find<DownloadVoicePopup>(); })) throw Error("no answer");
        const bool is_asked = !check.IsDone();
        if (is_asked) {
            auto& popup = WaitForWindow<DownloadVoicePopup>();
            CHECK(popup._NoVoiceDLNum->text == "(0B)");
            if (!takes) fingers.Click(*popup._off_toggle);
            fingers.Click(*popup._okButton);
            Run(check);
            Until([] { return !Find<DownloadVoicePopup>(); });
        }
        return is_asked;
    }
};

}

TEST_CASE("voice downloads are offered when a main quest begins or is resumed") {
    VoicesGame game;
    auto& quests = PlayerData().current_quest;
    const auto offered = [&](int id, QuestTypes type, int step) {
        quests = {{id, int(type), step, 0}};
        return game.IsAsked(false);
    };
    CHECK(offered(1001, QuestTypes::Main, 1));
    CHECK_FALSE(offered(1001, QuestTypes::Main, 2));
    CHECK_FALSE(offered(1001, QuestTypes::Sub, 1));
    CHECK_FALSE(offered(1, QuestTypes::Main, 1));
    quests.clear();
    CHECK_FALSE(game.IsAsked(false));
    CHECK_FALSE(AdventureDownloadVoice::IsDownloaded());
    for (const bool is_offered : {true, false}) {
        if (is_offered) AdventureVoiceDLInfoSetting::SettingDL();
        CHECK(offered(1001, QuestTypes::Main, 2) == is_offered);
    }
    // The player has declined to download the voices of quest 1001. If the player continues this quest with
    // the HUD's quest panel (`SettingDLOnTheWay`), the download isn't offered again.
    AdventureVoiceDLInfoSetting::SettingDLOnTheWay(1001);
    CHECK_FALSE(offered(1001, QuestTypes::Main, 2));
    // After the player has continued another quest, the download for quest 1001 is offered again.
    AdventureVoiceDLInfoSetting::SettingDLOnTheWay(1002);
    CHECK(offered(1001, QuestTypes::Main, 2));
    // If the player continues the quest from the quest menu (`SettingDL`), the download is offered even after
    // the player has declined.
    AdventureVoiceDLInfoSetting::SettingDL();
    CHECK(offered(1001, QuestTypes::Main, 2));
    // If the player has turned off voice downloads in the settings, no download is offered.
    PlayerData().download_data.is_voice_download = false;
    CHECK_FALSE(offered(1001, QuestTypes::Main, 1));
}

TEST_CASE("a story isn't treated as voiced until the story's voices are downloaded") {
    VoicesGame game;
    const std::string bytes = game.server.File("/assets/voices.bundle");
    game.SetVoices(std::nullopt);
    CHECK(game.IsAsked(true));
    CHECK_FALSE(AdventureDownloadVoice::IsDownloaded());
    game.SetVoices(bytes);
    CHECK(game.IsAsked(true));
    CHECK(AdventureDownloadVoice::IsDownloaded());
    CHECK_FALSE(game.IsAsked(true));
    PlayerData().current_quest.clear();
    CHECK_FALSE(game.IsAsked(true));
    CHECK_FALSE(AdventureDownloadVoice::IsDownloaded());
}

TEST_CASE("the player is asked only once whether to download the voices that are still missing") {
    // Either a new player downloads the game's first data, or a returning player an update.
    for (const char* data : {"FirstDL", "Download"}) {
        CAPTURE(data);
        Game game;
        game.Run(DownloadManager::InitializeAssetCatalog());
        bool is_done = false;
        DownloadManager::instance()->DownloadResource(data, [&] { is_done = true; });
        REQUIRE(game.Until([&] { return is_done; }));
        PlayerData().download_data.is_voice_download = true;
        for (const auto& [quest_id, is_offered] :
             {std::pair(1001, false), {1003, false}, {2001, false}, {2002, true}, {2003, false}}) {
            CAPTURE(quest_id);
            PlayerData().current_quest = {{quest_id, int(QuestTypes::Main), 1, 0}};
            const Task<> check = AdventureDownloadVoice::CheckAdvVoiceDL(nullptr);
            REQUIRE(game.Until([&] { return check.IsDone() || Game::Find<DownloadVoicePopup>(); }));
            CHECK(!check.IsDone() == is_offered);
            if (!check.IsDone()) game.fingers.Click(*game.WaitForWindow<DownloadVoicePopup>()._okButton);
            game.Run(check);
            CHECK(AdventureDownloadVoice::IsDownloaded());
            CHECK(LoadAsset<CueSheet>(fmt::format("Sound/voice_{}", quest_id)).Status() !=
                  LoadStatus::Failed);
            game.Until([] { return !Game::Find<DownloadVoicePopup>(); });
        }
    }
}
