/*
 * Checks which sounds play, continue or stop after requests to the sound manager, and how long cue
 * sheets stay loaded. Loading and fading take frames, so the tests make a request, step the game
 * and then ask what is playing. Some first stop the music, so that it can't be mistaken for the
 * tested sound.
 */
#include "game/core/SoundManager.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "tests/support/Game.h"
#include "tests/support/MasterRows.h"

using namespace solvane;

namespace {

Ref<SoundManager> Sounds() { return SoundManager::instance(); }

// Makes a constant signal with 48000 samples for each second. At 60 seconds, or 2,880,000 samples,
// a clip is too long to end by itself during the test.
SoundManager::Clip Tone(const char* name, float seconds) {
    return std::make_shared<CueSheet>(name, "Volume_BGM",
                                      Pcm{.samples = std::vector<int16_t>(size_t(seconds * 48000), 8000)});
}

}

TEST_CASE("if a character has no voice for the current costume, the character's general voice is used") {
    Game game;
    SetMasterRows("SystemVoiceMaster", "characterId,action,costumeId,acbFile,cueFile\n"
                                       "7,1,0,sheet,plain\n7,1,501,sheet,coat\n7,1,501,sheet,coat too\n"
                                       "7,2,501,sheet,other\n");
    // Each call picks one of the matching cues, so 40 calls gather those that can come up.
    auto cues = [](int character, int action, std::vector<int> costumes) {
        std::set<std::string> met;
        for (int i = 0; i < 40; ++i)
            met.insert(Sounds()
                           ->GetSystemVoiceName(character, SoundManager::SystemVoiceType(action), costumes)
                           .second);
        return met;
    };
    // Costume 501 has its own cues, so the general one of costume 0 isn't mixed in, although 0 is
    // in the list.
    CHECK(cues(7, 1, {0, 501}) == std::set<std::string>{"coat", "coat too"});
    CHECK(cues(7, 1, {502}) == std::set<std::string>{"plain"});
    CHECK(cues(7, 1, {0}) == std::set<std::string>{"plain"});
    // Action 2 has a row for costume 501, which isn't asked for, and no general one, so the name
    // is empty.
    CHECK(cues(7, 2, {0}) == std::set<std::string>{""});
    CHECK(cues(8, 1, {501}) == std::set<std::string>{""});
}

TEST_CASE("the music continues while a sound effect plays, and ends after a stop request") {
    Game game;
    auto playing = [] { return Sounds()->GetPlayingInfo().cueName; };
    Sounds()->StopBGM(false);
    Sounds()->PlayStreamCRI("sv_bgm_title", "Sound/bgm_title", true);
    // The stop comes before the music has started and has to cancel the request, or the music
    // would begin some frames later.
    Sounds()->StopBGM(false);
    game.StepFrames(20);
    CHECK(playing().empty());
    CHECK_FALSE(Sounds()->IsPlayCRI());
    Sounds()->PlayStreamCRI("sv_bgm_title", "Sound/bgm_title", true);
    REQUIRE(game.Until([] { return Sounds()->IsPlayCRI(); }));
    Sounds()->PlayStreamCRI("se_sys_menu_cursor", SoundManager::MENU_SHEET, false);
    game.StepFrames(20);
    CHECK(playing() == "sv_bgm_title");

    // A missing cue sheet plays nothing, also when it is requested again.
    LoggedErrors errors;
    Sounds()->PlayStreamCRI("sv_bgm_none", "Sound/none", true);
    game.StepFrames(5);
    Sounds()->PlayStreamCRI("sv_bgm_none", "Sound/none", true);
    game.StepFrames(5);
    CHECK(errors.texts.size() == 2);
    CHECK(playing() == "sv_bgm_title");
}

TEST_CASE("the sound of a pressed button continues while the scene's sounds fade out") {
    Game game;
    const auto isClicking = [] { return Contains(PlayingSounds(), "se_sys_menu_decide_01"); };
    Sounds()->CommonPlayCRI(SoundManager::CommonSEType::Decide);
    REQUIRE(game.Until(isClicking));
    Sounds()->StopCRI(true, 1);
    game.StepFrames(4);
    CHECK(isClicking());
    // Without arguments the call also ends the button's sound, before another frame runs.
    Sounds()->StopCRI();
    CHECK_FALSE(isClicking());
}

TEST_CASE("a cue sheet stays loaded until its last user unloads it") {
    Game game;
    const char* sheet = "Sound/bgm_title";
    auto length = [&] { return Sounds()->GetLoadedSoundMillisecond(sheet, "sv_bgm_title"); };
    Sounds()->LoadCRI(sheet);
    REQUIRE(game.Until([&] { return length() > 0; }));
    // The sheet now has two users, so the first unload below must leave it in memory.
    Sounds()->LoadCRI(sheet);
    Sounds()->UnloadCRI(sheet);
    CHECK(length() > 0);
    Sounds()->UnloadCRI(sheet);
    CHECK(length() == 0);
    Sounds()->StopBGM(false);
    Sounds()->PlayCRI("sv_bgm_title", sheet, true);
    CHECK(game.Until([&] { return length() > 0 && Sounds()->IsPlayCRI(); }));
}

TEST_CASE("requests to play and stop audio clips are carried out one after the other") {
    Game game;
    Sounds()->Play(Tone("first", 60));
    game.StepFrames(5);
    CHECK(Sounds()->IsPlay());
    // The stop waits until the change to the second clip is done, so after 45 frames something
    // still plays, and after 90 nothing does.
    Sounds()->Play(Tone("second", 60), 0.5f);
    Sounds()->Stop(0.5f);
    game.StepFrames(45);
    CHECK(Sounds()->IsPlay());
    game.StepFrames(45);
    CHECK_FALSE(Sounds()->IsPlay());
    // After silence, a clip can fade in.
    Sounds()->Play(Tone("third", 60), 0.1f);
    game.StepFrames(15);
    CHECK(Sounds()->IsPlay());
}
