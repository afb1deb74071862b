#include "game/input/KeyConfig.h"
#include "engine/input/Input.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/Toast.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

TEST_CASE("the player can swap the buttons of two actions, and the swap is saved until a reset") {
    Game game;
    Input::ConnectGamepad(true);
    std::vector<Ref<KeyButton>> buttons;
    KeyConfig* config = nullptr;
    Scene::Open("keys", [&](Scene& scene) {
        config = &scene.Add("Config").Add<KeyConfig>();
        const std::pair<const char*, int> actions[] = {{"Defense", 0}, {"Skill1", 2}};
        for (auto [action, key] : actions) {
            auto& button = scene.Add(action).Add<KeyButton>();
            button._action = action;
            button.DEFAULT_KEY_INDEX = key;
            buttons.push_back(&button);
        }
    });
    game.StepFrames(1);
    config->Initialize(buttons);
    auto press = [&](std::string_view control) {
        Input::Set(control, 1);
        game.StepFrames(2);
        Input::Set(control, 0);
        game.StepFrames(2);
    };
    auto choose = [&](std::string_view control) {
        config->InputStandbyStart(buttons[0]);
        game.StepFrames(3);
        CHECK(config->IsWaiting());
        press(control);
        CHECK_FALSE(config->IsWaiting());
    };
    auto actions = [] { return &SolvaneActionsAssessor::instance()->GetActions(); };
    choose("<Gamepad>/start");
    CHECK(buttons[0]->current_index == 0);
    choose("<Gamepad>/buttonSouth");
    CHECK(buttons[0]->current_index == 0);
    CHECK(game.Until([] { return Game::Find<Toast>() != nullptr; }));

    choose("<Gamepad>/buttonNorth");
    CHECK(buttons[0]->current_index == 2);
    CHECK(buttons[1]->current_index == 0);
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
    Input::Set("<Gamepad>/buttonSouth", 1);
    game.StepFrames(1);
    CHECK(actions()->Main.Skill1().IsPressed());
    CHECK_FALSE(actions()->Main.Defense().IsPressed());

    auto system = GameDataAccessor::instance()->system;
    CHECK(system->operation_data._button_index == std::vector{2, 0});
    CHECK(system->input.find("5d9208e0-cf7e-4720-af1c-a337da613cdc") != std::string::npos);
    // After a restart, the buttons are still swapped.
    actions()->asset().RemoveOverrides();
    config->Initialize(buttons);
    CHECK(buttons[0]->current_index == 2);
    CHECK(actions()->Main.Defense().bindings[2].EffectivePath() == "<Gamepad>/buttonNorth");
    config->ResetInput();
    CHECK(buttons[0]->current_index == 0);
    CHECK(actions()->Main.Defense().bindings[2].EffectivePath() == "<Gamepad>/buttonSouth");
}

TEST_CASE("a new player on the same device starts with the default buttons") {
    FieldGame game;
    const auto& guard = SolvaneActionsAssessor::instance()->GetActions().Main.Defense().bindings[2];
    const_cast<BindingData&>(guard).overridePath = "<Gamepad>/buttonNorth";
    // The HUD applies the key bindings if this flag is off, as it is for a new player.
    PlayerData().is_input_reflect = false;
    game.Play(2);
    CHECK(guard.EffectivePath() == "<Gamepad>/buttonSouth");
}
