/*
 * Runs short cutscenes inside a field and checks how they advance, pause, skip and end, and that
 * the field is afterwards as it was. `Stage` starts a cutscene as an event; the sequence and its
 * controls appear some frames later, so tests wait for them before they use them, and a null event
 * reference means that the cutscene is over. Expected times come from the templates at the top,
 * which set the length and the start of each line in seconds. Other tests cover what surrounds a
 * cutscene: snow, the log, stories, voice downloads and failed loading.
 */
#include "content/cutscene/CutScene.h"
#include "engine/assets/Catalogue.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Random.h"
#include "engine/core/Ranges.h"
#include "engine/files/Cipher.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/DownloadVoicePopup.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"
#include "game/adventure/player/MainCameraPositionTracking.h"
#include "game/core/DownloadManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/FieldStory.h"
#include "game/field/events/TimeLineQuestEvent.h"
#include "game/field/main/CameraController.h"
#include "game/input/PageCursor.h"
#include "game/ui/DemoControls.h"
#include "game/ui/SoundOptionPopup.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// Lasts 1.5 seconds, with lines at 0.4, 0.6 and 1.1. Tests below rely on these numbers, and on the
// fact that only the second line has a voice.
const AuthoredTemplate moment("Test/Moment", [](SceneObject& root) {
    parts::CutScene scene(root, 1.5f);
    auto& haru = scene.Cast({"M_bone", 101, "CHARACTERNAME_1"}, {0, 0, 3}, 180);
    scene.Cut(0, {{0, 1.5f, 0}, {0, 1.4f, 3}});
    scene.Say(haru, 0.4f, 0.2f, "ROOF_STAIRS");
    scene.Say(haru, 0.6f, 0.4f, "ROOF_TEARS");
    scene.Voice(haru, 0.6f, "Sound/voice_battle", "vo_btl_goad");
    scene.Say(haru, 1.1f, 0.4f, "ROOF_LETTER");
});

// The camera is at z = 90, so far off that snow left behind at the field's own camera can't pass
// for snow around this one.
const AuthoredTemplate afar("Test/Afar", [](SceneObject& root) {
    parts::CutScene(root, 1).Glide(0, 1, {{0, 1.5f, 90}, {0, 1.4f, 93}});
});

// Lasts 9 seconds, so that a long voice fits in: the first line runs from 0.5 to 5.5 and the
// second from 5.5 to 7.5, and each starts together with its sound.
const AuthoredTemplate speech("Test/Speech", [](SceneObject& root) {
    parts::CutScene scene(root, 9);
    auto& haru = scene.Cast({"M_bone", 101, "CHARACTERNAME_1"}, {0, 0, 3}, 180);
    scene.Say(haru, 0.5f, 5, "ROOF_LETTER");
    scene.Sound(0.5f, "Sound/voice_gacha", "vo_gacha_3001");
    scene.Say(haru, 5.5f, 2, "ROOF_TEARS");
    scene.Sound(5.5f, "Sound/voice_battle", "vo_btl_goad");
});

struct Stage : FieldGame {
    // Creates an event that plays the cutscene `key`. The default `data` has a name but no quest id, so the
    // player stays in this field.
    Ref<TimeLineQuestEvent> Begin(const char* key = "Test/Moment", EventData data = EventData("quest")) {
        const auto event = events.CreateEvent<TimeLineQuestEvent>(std::move(data));
        // The name is set on the event after its creation, which lets the retry test replace it in
        // the same way after a failed load.
        event->SetAddresableName(key);
        event->start_fade_out = event->start_fade_in = true;
        return event;
    }
    // Null while there is no cutscene.
    static Ref<SequencePlayer> Sequence() {
        const auto* view = Find<DemoCameraController>();
        return view ? view->object().GetInParents<SequencePlayer>() : nullptr;
    }
    static bool IsPlaying() { return Sequence() && Sequence()->IsPlaying(); }
    // Describes the camera, the visible characters and what the player's keys do.
    std::string Field() {
        // Puts what a cutscene may change into one string, so that a single comparison covers it
        // and a failed check prints both states. Positions are rounded to one decimal, so tiny
        // movements usually don't count.
        const auto input = SolvaneActionsAssessor::instance();
        const auto driven = input->GetCurrentControllerData();
        const Camera& camera = *hud.camera_controller->main_camera;
        const glm::vec3 eye = camera.transform().Position();
        std::string state =
            fmt::format("map {}, {}, display {}, fade {}, buttons {}, camera {} at {:.1f} {:.1f} {:.1f}",
                        int(input->GetCurrentActionMapID()), driven ? driven->GetKey() : "nothing",
                        hud.visibility->IsWaiting(), int(UIManager::instance()->GetFadeState()),
                        CustomButton::InputEnabled(), camera.IsActive(), eye.x, eye.y, eye.z);
        for (const ObjectGroup group : {ObjectGroup::None, ObjectGroup::Player, ObjectGroup::Enemy})
            for (const auto& object : objects.GetObjectGroup(group)) {
                const glm::vec3 place = object->transform().Position();
                state += fmt::format(", {} {} at {:.1f} {:.1f}", object->DebugName(), object->IsActive(),
                                     place.x, place.z);
            }
        return state;
    }
    void CheckFieldIs(const std::string& before) {
        // The fade and the HUD need time to return, so this first waits for the expected state.
        // The result can be ignored, because the checks that follow report what differs.
        PlayUntil([&] { return !Sequence() && Field() == before; }, 5);
        CHECK(Field() == before);
        CHECK_FALSE(Sequence());
        CHECK_FALSE(Find<DemoController>());
        CHECK_FALSE(Find<DemoPaused>());
    }

    // Presses a random key or button.
    void PressSomething() {
        constexpr const char* keys[] = {"<Keyboard>/x",        "<Keyboard>/z", "<Keyboard>/u",
                                        "<Keyboard>/enter",    "<Keyboard>/s", "<Keyboard>/escape",
                                        "<Keyboard>/backspace"};
        // About half of the presses are keys, the others are clicks on a button that can be used
        // at this moment. If there is no such button, nothing is pressed.
        if (Random::Below(2) == 0) return Press(keys[Random::Below(int(std::size(keys)))]);
        std::vector<Ref<CustomButton>> buttons;
        for (const auto& button : FindAll<CustomButton>())
            if (button->IsActiveAndInteractable()) buttons.push_back(button);
        if (!buttons.empty()) fingers.Click(*buttons.at(size_t(Random::Below(int(buttons.size())))));
    }
    // Closes any open menu or window, and skips the cutscene.
    void Leave() {
        // Handles one window per call, and the order matters: the log, the volumes and the
        // question are opened from the pause menu, so they come before it. Skipping takes two
        // calls, one for `_skip` and one for the question that follows. The last case taps only a
        // paused cutscene, since a running one ends by itself.
        if (const auto* log = Find<AdventureLogController>())
            fingers.Click(*log->CloseButton);
        else if (const auto* volumes = Find<SoundOptionPopup>())
            fingers.Click(*volumes->_button1);
        else if (const auto* question = Find<CommonWindow>())
            fingers.Click(*question->_button2);
        else if (const auto* menu = Find<DemoPaused>())
            fingers.Click(*menu->_skip);
        else if (const auto* tap = Find<DemoController>(); tap && Sequence()->IsPaused())
            fingers.Click(*tap->_full_screen);
        Play(5);
    }
};

}

TEST_CASE("a field cutscene ends despite random input, and restores the field") {
    Stage game;
    game.Play(30);
    const std::string before = game.Field();
    LoggedErrors errors;
    // Fixes the frame length, so that 3 frames are 0.1 seconds and the last run waits 57 frames,
    // or 1.9 seconds.
    game.frameSeconds = 1 / 30.0f;
    for (int time = 0; time < 20; ++time) {
        CAPTURE(time);
        const auto event = game.Begin();
        // In each run the random input begins 0.1 seconds later: in the first run before the cutscene, in the
        // last run near the end of the cutscene.
        game.Play(time * 3);
        for (int press = 0; press < 7 && event; ++press) {
            game.PressSomething();
            game.Play(Random::Below(8));
        }
        // The random input may have left a menu or a question open, so `Leave` runs on every poll
        // until the event is gone.
        REQUIRE(game.PlayUntil([&] {
            if (event) game.Leave();
            return !event;
        }));
        game.CheckFieldIs(before);
    }
    // Compares the joined text with an empty string instead of checking for emptiness, so that a
    // failure prints the messages.
    CHECK(fmt::format("{}", fmt::join(errors.texts, "\n")) == "");
}

TEST_CASE("snow falls around the active camera before, during and after a cutscene") {
    Stage game;
    Scene::FindOpen("Field")->Add("Hour").Add<BacckGroundAnimationParameter>().weatherParameter =
        BacckGroundAnimationParameter::WeatherParameterType::Snow;
    const auto is_before = [](const Camera& camera) {
        const auto* snow = Game::Find<MainCameraPositionTracking>();
        return snow && glm::distance(snow->transform().Position(), camera.transform().Position()) < 6;
    };
    const Camera& own = *game.hud.camera_controller->main_camera;
    REQUIRE(game.PlayUntil([&] { return is_before(own); }));
    const auto event = game.Begin("Test/Afar");
    REQUIRE(game.PlayUntil(&Stage::IsPlaying));
    game.Play(30);
    CHECK(is_before(*Game::Find<DemoCameraController>()->demoCamera));
    REQUIRE(game.PlayUntil([&] { return !event; }));
    game.Play(2);
    CHECK(is_before(own));
}

TEST_CASE("a field cutscene can be cancelled at any moment") {
    Stage game;
    game.Play(30);
    const std::string before = game.Field();
    // 0 cancels before a single frame has passed, and the small numbers hit the start, when parts
    // of the cutscene may not exist yet. The longest run also presses X, the key that pauses, just
    // before the cancel.
    for (int frames : {0, 1, 2, 4, 7, 11, 20, 60}) {
        CAPTURE(frames);
        const auto event = game.Begin();
        game.Play(frames);
        if (frames == 60) game.Press("<Keyboard>/x");
        game.events.DestroyEvent(event);
        game.Play(20);
        game.CheckFieldIs(before);
    }
}

TEST_CASE("the player can tap the screen to see the next line of a field cutscene") {
    Stage game;
    const auto event = game.Begin();
    REQUIRE(game.PlayUntil(&Stage::IsPlaying));
    auto& sequence = *Stage::Sequence();
    REQUIRE(game.PlayUntil([] { return Game::Find<DemoController>(); }));
    game.Play(8);
    // The cutscene's expected time after each tap. The first, third and fifth tap jump to the next line. The
    // other taps show the line's whole text, and don't change the time.
    for (const float moment : {0.4f, 0.4f, 0.6f, 0.6f, 1.1f}) {
        game.fingers.Click(*Game::Find<DemoController>()->_full_screen);
        game.Play(2);
        CAPTURE(moment);
        // The margin is smaller than the 0.2 seconds between the first two lines, so a cutscene
        // that stayed at 0.4 wouldn't pass for one that jumped to 0.6.
        CHECK(std::abs(sequence.Elapsed() - moment) < 0.13f);
    }
    CHECK_FALSE(sequence.IsPaused());
    CHECK(game.PlayUntil([&] { return !event; }, 2));
}

TEST_CASE("in a field cutscene, a tap shows the whole sentence while the speaker's voice keeps playing") {
    Stage game;
    game.Begin("Test/Speech");
    REQUIRE(game.PlayUntil([] { return Game::Find<DemoController>(); }));
    const auto& sequence = *Stage::Sequence();
    const auto hears = [](const char* cue) { return Contains(PlayingSounds(), std::string(cue)); };
    const auto tap = [&] {
        game.fingers.Click(*Game::Find<DemoController>()->_full_screen);
        game.Play(2);
    };
    const auto text = [] {
        return Stage::Sequence()->object().Find("MessageText")->GetRequired<Label>().text;
    };
    // Waits for the voice, which starts together with the line at 0.5, to catch the text before it
    // is complete.
    REQUIRE(game.PlayUntil([&] { return hears("vo_gacha_3001"); }));
    CHECK(text().find("顔を見せなさい") == std::string::npos);
    tap();
    CHECK(text().find("顔を見せなさい") != std::string::npos);
    const auto& sheet = *LoadAsset<CueSheet>("Sound/voice_gacha").Result();
    const float length = float(sheet.Milliseconds("vo_gacha_3001")) / 1000;
    REQUIRE(length > 2.5f);
    // The voice starts at 0.5 and ends at 0.5 + `length`, so this stops about 0.2 seconds before
    // its end: a voice of 3 seconds would end at 3.5 and be checked just after 3.3. A voice cut
    // off by the first tap would be silent by then.
    game.PlayUntil([&] { return sequence.Elapsed() > 0.3f + length; });
    CHECK(hears("vo_gacha_3001"));
    // The next line's voice replaces the current one.
    tap();
    // The text is already complete, so this tap jumps to the line at 5.5, and 5.4 leaves a small
    // margin.
    CHECK(sequence.Elapsed() > 5.4f);
    CHECK_FALSE(hears("vo_gacha_3001"));
    CHECK(hears("vo_btl_goad"));
}

TEST_CASE("a field cutscene can be paused and skipped with the same keys as a story scene") {
    Stage game;
    const auto event = game.Begin("Test/Speech");
    REQUIRE(game.PlayUntil([] { return Game::Find<DemoController>(); }));
    const auto& sequence = *Stage::Sequence();
    for (const bool is_held : {true, false, true}) {
        game.Press("<Keyboard>/x");
        game.Play(10);
        CHECK(sequence.IsPaused() == is_held);
    }
    // A click on `_fullscreen` hides the pause menu. Either key shows the menu again.
    for (const char* back : {"<Keyboard>/enter", "<Keyboard>/x"}) {
        game.fingers.Click(*Game::Find<DemoPaused>()->_fullscreen);
        game.Play(10);
        CHECK_FALSE(Game::Find<DemoPaused>());
        game.Press(back);
        game.Play(10);
        const auto* menu = Game::Find<DemoPaused>();
        REQUIRE(menu);
        CHECK(menu->object().GetRequired<PageCursor>().Focused() == &menu->_fullscreen->object());
    }
    game.Press("<Keyboard>/z");
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    game.PlayUntil([&] { return !sequence.IsPaused(); });
    // A skip doesn't go to the very end at 9 but to a point after 8, past the last line, which
    // ends at 7.5.
    CHECK(sequence.Elapsed() > 8);
    game.Play(2);
    CHECK(PlayingSounds().size() <= 1);
    CHECK(game.PlayUntil([&] { return !event; }, 2));
}

TEST_CASE("a field cutscene can be advanced and skipped with the keyboard") {
    Stage game;
    // Press a key, so that the cutscene begins with the keyboard as the current input device.
    game.Press("<Keyboard>/w");
    const auto event = game.Begin();
    REQUIRE(game.PlayUntil([] { return Game::Find<DemoController>(); }));
    game.Play(8);
    auto& sequence = *Stage::Sequence();
    game.Press("<Keyboard>/enter");
    CHECK(std::abs(sequence.Elapsed() - 0.4f) < 0.07f);
    // O asks about skipping without the pause menu, and the cutscene waits for the answer. The
    // Enter that follows must confirm without an earlier click or arrow key.
    game.Press("<Keyboard>/o");
    game.WaitForWindow<CommonWindow>();
    CHECK(sequence.IsPaused());
    game.Press("<Keyboard>/enter");
    CHECK(game.PlayUntil([&] { return !event; }, 2));
}

TEST_CASE("a player with one device can answer a message before a story, follow the story and walk on") {
    enum Kind { Cutscene, Story, StoryThatFailsToLoad };
    for (const auto& [confirm, forward] :
         {std::pair("<Keyboard>/enter", "<Keyboard>/w"), {"<Gamepad>/buttonSouth", "<Gamepad>/leftStick/up"}})
        for (const Kind kind : {Cutscene, Story, StoryThatFailsToLoad}) {
            CAPTURE(confirm);
            CAPTURE(int(kind));
            Stage game;
            // The path starts with `<`, so its second character tells the gamepad (`G`) from the
            // keyboard (`K`).
            Input::ConnectGamepad(confirm[1] == 'G');
            game.hud.SetController();
            game.Press(confirm);
            const auto use_script = [](const char* script) {
                // Writes a table whose single row has id 1, the id that `story->Play(1)` asks for.
                SetMasterRows("AdventureScriptMaster",
                              fmt::format("id,addressableName,addressablePrefabName\n1,{},\n", script));
            };
            use_script(kind == StoryThatFailsToLoad ? "adventure/Nothing" : "adventure/Script_90021");
            const Task<Choice> answer = UIManager::instance()->Ask({"Menu", "ERROR", "ERROR"});
            game.WaitForWindow<CommonWindow>();
            const auto story = Make<FieldStory>();
            // Just one of the two is started: the cutscene gives an event, the story kinds give a
            // task. The wait for the end further down asks whichever belongs to the kind.
            const Ref<IEvent> event = kind == Cutscene ? game.Begin() : nullptr;
            const Task<> told = kind == Cutscene ? Task<>() : story->Play(1);
            REQUIRE(game.PlayUntil([&] { return kind != Cutscene || Stage::IsPlaying(); }));
            game.Play(60);
            CHECK_FALSE(answer.IsDone());
            // From here on the story can load. The script must be replaced before the confirm key
            // accepts the offer to try again, or the load would fail once more.
            use_script("adventure/Script_90021");
            // Answers the message, then the offer to load the story again, and leads through the story.
            REQUIRE(game.PlayUntil([&] {
                game.Press(confirm);
                return kind == Cutscene ? !event : told.IsDone();
            }));
            CHECK(answer.IsDone());
            game.Play(60);
            const Transform& hero = game.hud.GetPlayerTransform()->transform;
            const glm::vec3 before = hero.Position();
            Input::Set(forward, 1);
            game.Play(60);
            Input::Set(forward, 0);
            CHECK(glm::distance(hero.Position(), before) > 1);
        }
}

TEST_CASE("a field cutscene pauses while the pause menu is open") {
    Stage game;
    const auto event = game.Begin();
    REQUIRE(game.PlayUntil(&Stage::IsPlaying));
    auto& sequence = *Stage::Sequence();
    const auto hold = [&] { game.fingers.Click(*Game::Find<DemoController>()->_menu); };
    // Z skips the cutscene only while the pause menu is open.
    game.Press("<Keyboard>/z");
    game.Play(8);
    // If Z had skipped the cutscene, the time would be about 1, as it is after the real skip at
    // the end of this test.
    CHECK(sequence.Elapsed() < 0.5f);
    hold();
    game.Play(10);
    const float time = sequence.Elapsed();
    // The log is still empty, as no line has been spoken.
    LoggedErrors errors;
    game.fingers.Click(*Game::Find<DemoPaused>()->_log);
    auto& log = game.WaitForWindow<AdventureLogController>();
    CHECK(log.LogInfo().empty());
    for (const char* key : {"<Keyboard>/enter", "<Keyboard>/s", "<Keyboard>/backspace"})
        game.Press(key);
    game.Play(30);
    CHECK_FALSE(Game::Find<AdventureLogController>());
    CHECK(errors.texts.empty());
    game.fingers.Click(*Game::Find<DemoPaused>()->_option);
    game.fingers.Click(*game.WaitForWindow<SoundOptionPopup>()._button1);
    game.Play(30);
    CHECK_FALSE(Game::Find<SoundOptionPopup>());
    // Exact equality works here because a paused sequence adds no time, however long the log and
    // the volumes were open.
    CHECK(sequence.Elapsed() == time);
    // After a mouse click, the first Enter only focuses a button, so the cutscene stays paused.
    game.Press("<Keyboard>/enter");
    CHECK(sequence.IsPaused());
    game.Press("<Keyboard>/u");
    game.Play(2);
    CHECK_FALSE(sequence.IsPaused());
    CHECK(sequence.Elapsed() < time + 0.1f);
    game.Press("<Keyboard>/u");
    game.Play(10);
    CHECK(sequence.IsPaused());
    game.fingers.Click(*Game::Find<DemoPaused>()->_skip);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    game.PlayUntil([&] { return !sequence.IsPaused(); });
    // The skip goes to about 1, half a second before the end at 1.5.
    CHECK(sequence.Elapsed() == doctest::Approx(1).epsilon(0.05));
    CHECK(game.PlayUntil([&] { return !event; }, 2));
}

TEST_CASE("the menu-closing sound plays when the player closes the notice about a missing cutscene voice") {
    Stage game;
    const auto event = game.Begin();
    REQUIRE(game.PlayUntil(&Stage::IsPlaying));
    // At 0.7 the second line, which starts at 0.6, is already in the log. It is the last entry and
    // the one with a voice, so `back()` gives the right button to click.
    REQUIRE(game.PlayUntil([] { return Stage::Sequence()->Elapsed() > 0.7f; }));
    game.fingers.Click(*Game::Find<DemoController>()->_menu);
    game.Play(10);
    game.fingers.Click(*Game::Find<DemoPaused>()->_log);
    game.fingers.Click(*game.WaitForWindow<AdventureLogController>().LogInfo().back()->voiceButton);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    CHECK(game.PlayUntil([] { return Contains(PlayingSounds(), std::string("se_sys_menu_close")); }, 2));
    CHECK_FALSE(Game::Find<CommonWindow>());
}

TEST_CASE("the log of a field cutscene has the lines spoken so far, each with its own voice") {
    Stage game;
    // The log takes its names and texts from these tables, so they must be loaded before
    // `LogCreate` is called.
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("DemoCutScene"));
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("CharacterName"));
    // Creates the cutscene straight from its template, without an event. With `manual` set, the
    // test moves the time itself through `SkipTo`, so the result doesn't depend on frames.
    auto& sequence =
        AuthoredTemplate::Find("Test/Moment")->Instantiate(*Scene::Active()).GetRequired<SequencePlayer>();
    sequence.manual = true;
    sequence.Play();
    const auto menu = Make<TimeLineMenu>(&sequence);
    CHECK(menu->LogCreate().empty());
    // 0.7 lies after the lines at 0.4 and 0.6 and before the one at 1.1, hence two entries.
    sequence.SkipTo(0.7f);
    const auto lines = menu->LogCreate();
    REQUIRE(lines.size() == 2);
    CHECK(lines[0].name == "ハル");
    CHECK_FALSE(lines[0].assetClip);
    CHECK(lines[1].message == "あれ。泣いてます？");
    CHECK(lines[1].assetClip);
}

TEST_CASE("the player is asked about downloading the voices before a field cutscene begins") {
    Stage game;
    const std::string bytes = PackBundle({{"test/voice", std::string(5000, 'x')}});
    CatalogueFile catalogue;
    // The hash and the size must be those of the served bytes, just as the hash file below must
    // match the text of the catalogue.
    catalogue.bundles.push_back({"voice", ToHex(Md5(bytes)), int64_t(bytes.size()), "voice.bundle"});
    // `Voice_1001` contains the id of quest 1001, which is made current below and so ties this
    // bundle to the cutscene.
    catalogue.assets = {{"test/voice", {"Voice_1001"}, {"voice"}}};
    const std::string text = ToJson(catalogue);
    game.server.SetFile("/assets/voice.bundle", bytes);
    game.server.SetFile("/assets/catalogue.json", text);
    game.server.SetFile("/assets/catalogue.hash", ToHex(Md5(text)));
    game.Run(DownloadManager::InitializeAssetCatalog());
    PlayerData().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
    PlayerData().download_data.is_voice_download = true;
    game.Begin();
    REQUIRE(game.PlayUntil([] { return Game::Find<DownloadVoicePopup>(); }));
    auto& question = game.WaitForWindow<DownloadVoicePopup>();
    game.Play(10);
    CHECK_FALSE(Stage::IsPlaying());
    game.fingers.Click(*question._okButton);
    CHECK(game.PlayUntil(&Stage::IsPlaying));
    CHECK(AdventureDownloadVoice::IsDownloaded());
}

TEST_CASE("the player can retry a field cutscene that failed to load") {
    Stage game;
    // None of the templates above has this name, so the load fails and a window offers to try
    // again.
    const auto event = game.Begin("Test/NoScene");
    REQUIRE(game.PlayUntil([] { return Game::Find<CommonWindow>(); }));
    auto& question = game.WaitForWindow<CommonWindow>();
    // The name is replaced while the question is open, so the second attempt succeeds only if the
    // event reads its name anew.
    event->SetAddresableName("Test/Moment");
    game.fingers.Click(*question._button2);
    CHECK(game.PlayUntil(&Stage::IsPlaying));
}
