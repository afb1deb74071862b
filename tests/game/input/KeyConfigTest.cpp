/*
 * Tests how the player's button choices reach the input actions: chosen in the key settings,
 * stored as binding overrides in the save data, loaded again and used by the HUD. `LoadAssignment`
 * stores an assignment of the five assignable actions and loads it; `ButtonOf` then reads back
 * which gamepad button an action really has. One test goes through each possible assignment and
 * looks for conflicts between actions, and another plays selected ones through the HUD. The
 * helpers need a running game, because they use its save data and actions.
 */
#include "game/input/KeyConfig.h"
#include "engine/input/Input.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/Toast.h"
#include "tests/support/FieldGame.h"
#include "tests/support/FreeField.h"
#include "tests/support/Pad.h"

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
    // Neither choice changes anything: `start` isn't accepted for the action, and `buttonSouth` is
    // the button that Defense already has.
    choose("<Gamepad>/start");
    CHECK(buttons[0]->current_index == 0);
    choose("<Gamepad>/buttonSouth");
    CHECK(buttons[0]->current_index == 0);
    CHECK(game.Until([] { return Game::Find<Toast>() != nullptr; }));

    // Index 2 belongs to Skill1, so the two actions exchange indices: Defense goes from 0 to 2 and
    // Skill1 from 2 to 0.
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
    // The override goes straight into the shared actions, as if the previous player had left it
    // there, and not into the save data.
    const_cast<BindingData&>(guard).overridePath = "<Gamepad>/buttonNorth";
    // The HUD applies the key bindings if this flag is off, as it is for a new player.
    PlayerData().is_input_reflect = false;
    game.Play(2);
    CHECK(guard.EffectivePath() == "<Gamepad>/buttonSouth");
}

namespace {

constexpr std::array<const char*, 5> assignable = {"Take", "Defense", "Skill1", "Skill2", "Special"};
// The buttons of these actions, as indices into KeyButton::keys.
using Assignment = std::array<int, assignable.size()>;

// Stores an assignment as the options do, and lets the game load it.
void LoadAssignment(const Assignment& keys) {
    // The overrides pass through the shared actions: cleared first so that only `keys` is saved,
    // and cleared again so that `Load` must restore them from the save data.
    InputActions& actions = SolvaneActionsAssessor::instance()->GetActions().asset();
    actions.RemoveOverrides();
    for (size_t i = 0; i < keys.size(); ++i)
        for (size_t binding : {1, 2})
            actions.Find(fmt::format("Main/{}", assignable[i]))->bindings.at(binding).overridePath =
                KeyButton::Path(keys[i]);
    PlayerData().input = actions.SaveOverrides();
    actions.RemoveOverrides();
    KeyConfig::Load();
}

// The gamepad button of an action, or the one that the player holds for it.
std::string ButtonOf(std::string_view action) {
    // The effective path includes overrides. The first gamepad binding counts, and 10 is the
    // length of `<Gamepad>/`, so `<Gamepad>/buttonNorth` gives `buttonNorth`. Without a gamepad
    // binding the result is an empty string, which `differ` below rejects. `action` must name an
    // existing action.
    for (const BindingData& binding :
         SolvaneActionsAssessor::instance()->GetActions().asset().Find(action)->bindings)
        if (binding.EffectivePath().starts_with("<Gamepad>/")) return binding.EffectivePath().substr(10);
    return "";
}

}

TEST_CASE("with every possible assignment, each gamepad button has only one function at a time") {
    Game game;
    int count = 0;
    Assignment keys;
    // Fills `keys` from position `at` on. It is a std::function because it calls itself. Each
    // level tries the keys that no earlier position uses, and the last level loads and checks the
    // finished assignment.
    const std::function<void(size_t)> assign = [&](size_t at) {
        if (at < keys.size()) {
            for (keys[at] = 0; keys[at] < int(KeyButton::keys.size()); ++keys[at])
                if (std::find(keys.begin(), keys.begin() + at, keys[at]) == keys.begin() + at) assign(at + 1);
            return;
        }
        LoadAssignment(keys);
        ++count;
        // Equal buttons collapse in the set, so its size drops below the number of actions: three
        // actions on two buttons give 2, not 3.
        const auto differ = [](std::vector<const char*> actions) {
            std::set<std::string> buttons;
            for (const char* action : actions)
                buttons.insert(ButtonOf(fmt::format("Main/{}", action)));
            return buttons.size() == actions.size() && !buttons.contains("");
        };
        // Two lists, because a button may have one function in the field and another in battle.
        // CursorMode is therefore compared with Take but not with the skills.
        const bool is_field_fine = differ({"Take", "CursorMode", "CharacterChangeUp"});
        const bool is_battle_fine =
            differ({"Take", "Defense", "Skill1", "Skill2", "Special", "CharacterChangeUp", "TeamAttack1"});
        // Up and down share the held button, since the D-pad tells them apart.
        const bool is_same = ButtonOf("Main/CharacterChangeUp") == ButtonOf("Main/CharacterChangeDown") &&
                             ButtonOf("Main/TeamAttack1") == ButtonOf("Main/TeamAttack2");
        CAPTURE(fmt::format("{}", fmt::join(keys, " ")));
        REQUIRE((is_field_fine && is_battle_fine && is_same));
    };
    assign(0);
    // Five different keys out of eight make 6720 assignments. The count would differ if
    // `KeyButton::keys` changed its size.
    CHECK(count == 8 * 7 * 6 * 5 * 4);
}

TEST_CASE("the HUD shows which gamepad buttons do what, however the player has assigned them") {
    using Button = ButtonActionMapping;
    // `menus` is the button expected for CursorMode, while `change` and `team` are held together
    // with the D-pad.
    struct Case {
        Assignment keys;
        const char *menus, *change, *team;
    };
    // In the second row, Take has index 2, `buttonNorth`, so the menus move to `buttonWest`. In
    // the first row Skill1 has it, and the menus can share it, because a skill is used only in
    // battle.
    const Case cases[] = {{{3, 0, 2, 1, 5}, "buttonNorth", "leftShoulder", "rightTrigger"},
                          {{2, 0, 3, 1, 5}, "buttonWest", "leftShoulder", "rightTrigger"},
                          {{4, 0, 2, 1, 5}, "buttonNorth", "leftTrigger", "rightTrigger"},
                          {{3, 7, 2, 1, 5}, "buttonNorth", "leftShoulder", "leftTrigger"},
                          {{2, 4, 6, 7, 5}, "buttonWest", "buttonEast", "buttonSouth"}};
    FreeField game;
    Pad pad(game);
    PlayerUI& hud = *PlayerUI::instance();
    std::vector<Button> pushed;
    hud.push_action = [&](Button action) {
        if (action != Button::None) pushed.push_back(action);
    };
    const auto hold = [&](const std::string& held, const char* press) {
        pushed.clear();
        Input::Set("<Gamepad>/" + held, 1);
        game.StepFrames(2);
        pad.Press(press);
        Input::Set("<Gamepad>/" + held, 0);
        game.StepFrames(2);
        return pushed;
    };
    const auto use = [&](const SceneObject& button) {
        pushed.clear();
        pad.Use(button);
        return pushed;
    };
    for (const Case& each : cases) {
        CAPTURE(fmt::format("{}", fmt::join(each.keys, " ")));
        LoadAssignment(each.keys);
        PlayerData().is_input_reflect = false;
        game.StepFrames(2);
        hud.SetController();
        game.StepFrames(2);
        CHECK(ButtonOf("Main/CursorMode") == each.menus);
        CHECK(use(hud.buttons->attack_button->object()) == std::vector{Button::Take});
        CHECK(use(hud.buttons->member->object()) == std::vector{Button::CursorMode});
        CHECK(hud.GetCursolFlag());
        pad.Press(each.menus);
        CHECK_FALSE(hud.GetCursolFlag());
        CHECK(hold(each.change, "dpad/up") == std::vector{Button::OnCharacterChangeUp});
        // The battle starts only once the HUD resolves CursorMode again after the character
        // change.
        REQUIRE(game.Until([&] { return hud.ResolveAction(Button::CursorMode) != Button::None; }));

        hud.BattleStart();
        game.StepFrames(30);
        const std::tuple<Ref<SceneObject>, Button, Button> buttons[] = {
            {&hud.buttons->attack_button->object(), Button::AttackStarted, Button::AttackHoldEnd},
            {&hud.buttons->avoid_button->object(), Button::GuardStarted, Button::GuardEnd},
            {&hud.buttons->sa_skill_button->object(), Button::SkillStarted, Button::Skill},
            {&hud.buttons->grapple_skill_button->object(), Button::Skill2, Button::None},
            {&hud.buttons->special_button->object(), Button::Special, Button::None}};
        for (const auto& [button, pressed, released] : buttons) {
            // None marks a button without an action on release. `push_action` doesn't record None,
            // so it must not be expected either.
            std::vector<Button> expected = {pressed, released};
            std::erase(expected, Button::None);
            CHECK(use(*button) == expected);
        }
        CHECK(hold(each.team, "dpad/down") == std::vector{Button::TeamAttackDown});
        hud.BattleEnd();
        game.StepFrames(30);
    }
}
