/*
 * Steps an engine around one input component and checks two things: which action map is on, and
 * how often gamepad changes are told. The callbacks append to a shared string, so its final value
 * gives both the order and the number of calls.
 */
#include "game/platform/PlayerInputAssessor.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "game/input/SolvaneActions.h"

using namespace solvane;

TEST_CASE("one map of actions is on, and a gamepad's coming and going is told once") {
    Engine engine;
    auto actions = Make<InputActions>(SolvaneActions::Definition());
    PlayerInputAssessor* assessor = nullptr;
    Scene::Open("Input", [&](Scene& scene) {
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
    CHECK(assessor->GetLog(0) == PlayerInputAssessor::ActionMapID::Main);
    for (bool connected : {true, false}) {
        Input::ConnectGamepad(connected);
        engine.Step();
        // A second step with the gamepad unchanged would add another character to `heard` if the
        // component told its state and not the change.
        engine.Step();
        CHECK(assessor->IsConnectGamepad() == connected);
    }
    CHECK(heard == "+-");
}
