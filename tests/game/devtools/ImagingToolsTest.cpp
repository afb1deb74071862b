/*
 * Runs the developers' input and filming tools inside a live engine and checks what they do to
 * other systems. The first two cases attach one component to a bare scene and collect its
 * callbacks in a string, so that the number and the order of the calls are checked together. The
 * other two jump to the filming scene, wait until its panel is active, and then work it with
 * simulated clicks and keys. Changes that take an unknown number of frames are polled with Until,
 * and short fixed delays use StepFrames.
 */
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/DebugMenu.h"
#include "game/devtools/imaging/CustomStateMachineBehaviour.h"
#include "game/devtools/imaging/MotionImagingTestMenuScene.h"
#include "game/devtools/imaging/PlayerInputAssessor.h"
#include "game/devtools/SceneJump.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/SolvaneActions.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/FreeField.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("switching the input to a new action map disables the previous action map") {
    Engine engine;
    auto actions = Make<InputActions>(SolvaneActions::Definition());
    PlayerInputAssessor* assessor = nullptr;
    Scene::Open("Input", [&](Scene& scene) {
        // The pointer is kept outside the callback for use below. The input and the initial map
        // are assigned here, before the first step runs the component.
        assessor = &scene.Add("Input").Add<PlayerInputAssessor>();
        assessor->player_input = actions.Get();
        assessor->initial_id = PlayerInputAssessor::ActionMapID::Main;
    });
    std::string heard;
    assessor->on_add_gamepad_callback.Add([&] { heard += '+'; });
    assessor->on_remove_gamepad_callback.Add([&] { heard += '-'; });
    engine.Step();
    CHECK(actions->IsMapEnabled("Main"));
    assessor->SetCurrentActionMap(PlayerInputAssessor::ActionMapID::UI);
    CHECK(!actions->IsMapEnabled("Main"));
    CHECK(actions->IsMapEnabled("UI"));
    // After the switch from Main to UI, entry 0 of the log is expected to be Main and not the
    // current map.
    CHECK(assessor->GetLog(0) == PlayerInputAssessor::ActionMapID::Main);
    for (bool connected : {true, false}) {
        Input::ConnectGamepad(connected);
        engine.Step();
        // The second step leaves the gamepad's state unchanged. A callback that ran again for a
        // known state would add another sign, and `heard` would no longer be "+-".
        engine.Step();
        CHECK(assessor->IsConnectGamepad() == connected);
    }
    CHECK(heard == "+-");
}

TEST_CASE("CustomStateMachineBehaviour reports only the animator state that it watches") {
    Engine engine;
    auto& root = Scene::Open("test").Add("Screen");
    auto& animator = root.Add<Animator>();
    AnimatorController controller;
    controller.layers = {{.name = "Base", .states = {{.name = "Idle"}, {.name = "Win"}}}};
    animator.SetController(std::make_shared<AnimatorController>(controller));
    auto& watcher = root.Add<CustomStateMachineBehaviour>();
    watcher.state = "Win";
    std::string heard;
    watcher.SetOnStateEnterAction([&](const AnimatorStateInfo& state) { heard += "+" + state.name; });
    watcher.SetOnStateExitAction([&](const AnimatorStateInfo& state) { heard += "-" + state.name; });
    // Entering Win adds "+Win" and leaving it adds "-Win", while both visits to Idle must add
    // nothing. Each state gets its own step, so that Win is really entered before Idle replaces
    // it.
    for (const char* state : {"Idle", "Win", "Idle"}) {
        animator.Play(state);
        engine.Step();
    }
    CHECK(heard == "+Win-Win");
}

TEST_CASE("the developers' filming scene shows the chosen characters in the chosen field") {
    FreeField game;
    UseMasterContent({"GenerateDynamicPointMaster"});
    SceneJump::Find("モーション撮影").Go();
    // Looks the scene up again on each call, because it doesn't exist until some time after the
    // jump, and the end of the test waits for it to disappear.
    const auto found = [] { return Game::Find<MotionImagingTestMenuScene>(); };
    REQUIRE(game.Until([&] { return found() && found()->panel && found()->panel->IsActive(); }));
    game.StepFrames(10);
    // This reference is used across the restarts below, so the start button must keep the same
    // scene object.
    MotionImagingTestMenuScene& scene = *found();
    // Holds the key for three frames. No frame is stepped after the release, so that is left to
    // the caller.
    const auto press = [&](const char* key) {
        Input::Set(key, 1);
        game.StepFrames(3);
        Input::Set(key, 0);
    };
    // The player doesn't own the second style, and the third entry is invalid.
    scene.styles->SetText("1001, 2002,x");
    scene.enemies->SetText("501,502");
    scene.start->SetText("1, 0, 2.5");
    scene.motion->SetText("Locomotion");
    game.fingers.Click(*scene.field_next);
    CHECK(scene.field_text->text == "2 Field/Harbour");
    press("<Keyboard>/space");
    game.fingers.Click(*scene.start_button);
    REQUIRE(game.Until([&] { return scene.IsPlaying(); }));
    const auto& party = GameDataAccessor::instance()->game->party;
    // Of the three entries, 1001 and 2002 remain. The space before 2002 does no harm, and 2002
    // gets index 1.
    REQUIRE(party.size() == 2);
    CHECK(party.at(1)->style_id == 2002);
    const auto hud = PlayerUI::instance();
    REQUIRE(game.Until([&] { return hud->visibility->IsWaiting(); }));
    // The HUD is loaded and waiting, but transparent, because `shows_ui` hasn't been clicked yet.
    CHECK(hud->SafeAreaObject->GetRequired<CanvasGroup>().alpha == 0);
    CHECK(Light::All().size() > 0);
    // Only x = 1 and z = 2.5 of the start position are compared. The height is the player's own,
    // so the ground may differ from the 0 that was entered.
    CHECK(glm::distance(PlayersPlace(), glm::vec3(1, PlayersPlace().y, 2.5f)) < 0.1f);

    // The character runs, and runs faster while the key Q is held.
    const auto run = [&] {
        // Measures the straight distance covered in 30 frames with W held. The callers compare
        // these distances with each other.
        const glm::vec3 from = PlayersPlace();
        Input::Set("<Keyboard>/w", 1);
        game.StepFrames(30);
        Input::Set("<Keyboard>/w", 0);
        return glm::distance(from, PlayersPlace());
    };
    const float usual = run();
    CHECK(usual > 0.5f);
    Input::Set("<Keyboard>/q", 1);
    // If the usual run covers 2 units, for example, the run with Q must cover more than 3.
    CHECK(run() > 1.5f * usual);
    Input::Set("<Keyboard>/q", 0);
    const auto battle = BattleManager::instance();
    // Keys that are pressed while the debug menu is open add no enemies.
    DebugMenu::instance()->MenuOpen();
    press("<Keyboard>/space");
    DebugMenu::instance()->MenuClose();
    // These frames give a late reaction to the key time to show itself before the event is looked
    // up.
    game.StepFrames(5);
    CHECK_FALSE(EventManager::instance()->SearchEvent("debugbattle"));
    press("<Keyboard>/space");
    REQUIRE(game.Until([&] { return battle->IsBattleState(); }));
    // The two enemies come from the text "501,502".
    CHECK(battle->GetGroupControllerList(ObjectGroup::Enemy).size() == 2);

    // Open the panel with the scene's settings. While the panel is open, the character can't run.
    DebugMenu::instance()->debugAction();
    CHECK(run() < 0.3f);
    // During the battle, choose other settings: the HUD, and the player's own party (an empty list of
    // styles). The start button must end the battle, and start the scene again with these settings.
    scene.styles->SetText("");
    game.fingers.Click(*scene.shows_ui);
    game.fingers.Click(*scene.start_button);
    // The scene is still playing with the old settings here. Waiting only for IsPlaying to be true
    // would succeed at once, so the test first waits for the end of the old run.
    REQUIRE(game.Until([&] { return !scene.IsPlaying(); }));
    REQUIRE(game.Until([&] { return scene.IsPlaying(); }));
    // `party` is a reference taken during the first run, so it shows the new party without another
    // lookup.
    CHECK(party.size() == 3);
    game.StepFrames(5);
    CHECK(hud->SafeAreaObject->GetRequired<CanvasGroup>().alpha == 1);
    CHECK_FALSE(battle->IsBattle());

    // The style 999999 doesn't exist, but the scene must start all the same.
    game.StepFrames(30);
    DebugMenu::instance()->debugAction();
    scene.styles->SetText("999999");
    game.fingers.Click(*scene.start_button);
    REQUIRE(game.Until([&] { return !scene.IsPlaying(); }));
    REQUIRE(game.Until([&] { return scene.IsPlaying(); }));
    game.StepFrames(60);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    REQUIRE(game.Until([&] { return !found(); }));
    WaitForField(game);
    // The field that the filming scene opened must not stay open beside the normal field.
    CHECK_FALSE(engine::Scene::FindOpen("Field/Harbour"));
}

TEST_CASE("the keyboard shortcut for the home screen also works in the developers' filming scene") {
    FreeField game;
    SceneJump::Find("モーション撮影").Go();
    const auto found = [] { return Game::Find<MotionImagingTestMenuScene>(); };
    REQUIRE(game.Until([&] { return found() && found()->panel && found()->panel->IsActive(); }));
    game.StepFrames(10);
    game.fingers.Click(*found()->start_button);
    // The shortcut is tried only when the scene is playing and the HUD is waiting.
    REQUIRE(
        game.Until([&] { return found()->IsPlaying() && PlayerUI::instance()->visibility->IsWaiting(); }));
    game.StepFrames(30);
    Input::Set("<Keyboard>/2", 1);
    game.StepFrames(3);
    Input::Set("<Keyboard>/2", 0);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    REQUIRE(game.Until([&] { return !found(); }));
    // The filming scene is already gone here, but the history may name the home screen only some
    // frames later, so it is polled.
    CHECK(game.Until([] {
        const auto scene = SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_;
        return scene == SceneManager::Scene::Home;
    }));
}
