#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/battle/ui/BattlePauseMenuEvent.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/input/ControllerData.h"
#include "game/input/Joystick.h"
#include "game/input/KeyConfig.h"
#include "game/input/ListControllerData.h"
#include "game/platform/PlayLogger.h"
#include "game/quest/QuestUtility.h"

// Passes all input of the player to the controlled character or to a menu.
namespace solvane {

using Mappings = ActionMappingStack::Mappings;
static constexpr const char* ControllerKeyName = "Main";

static Mappings FightsNotMappings() {
    using enum ButtonActionMapping;
    Mappings mappings =
        ActionMappingStack::Blocked({SkillStarted, Skill, Skill2, Special, AttackStarted, AttackHoldEnd,
                                     TeamAttackUp, TeamAttackDown, Avoid, GuardStarted, Trample});
    mappings.push_back({Pause, SubMenu});
    return mappings;
}

const Mappings PlayerUI::no_attack_action_id_list = FightsNotMappings();
const Mappings PlayerUI::freemode_action_id_list =
    ActionMappingStack::Blocked({ButtonActionMapping::SubMenu});

static const Mappings& PartyMappings() {
    using enum ButtonActionMapping;
    static const Mappings mappings = ActionMappingStack::Blocked(
        {OnCharacterChangeUp, OnCharacterChangeDown, TeamAttackUp, TeamAttackDown});
    return mappings;
}

// The actions that are blocked while the player switches to another character: `Check` and all later actions
// in the enumeration, except `Take`. Attacks, skills and guarding still work.
static const Mappings& ChangingMappings() {
    using enum ButtonActionMapping;
    static const Mappings mappings = [] {
        Mappings closed;
        for (int button = int(Check); button < int(Max); ++button)
            if (ButtonActionMapping(button) != Take) closed.push_back({ButtonActionMapping(button), None});
        return closed;
    }();
    return mappings;
}

// Buttons

// Whether the player controls the character. While a menu is open, another action map is active.
static bool IsPlaying() {
    const auto input = SolvaneActionsAssessor::instance();
    return !input || input->GetCurrentActionMapID() == SolvaneActionsAssessor::ActionMapID::Main;
}

void PlayerUI::PushActionButton(ButtonActionMapping in_button_action_id) {
    if (IsPlaying()) PushAction(in_button_action_id);
}

void PlayerUI::PushAction(ButtonActionMapping in_button_action_id) {
    visibility->ResetUiFadeCount();
    const ButtonActionMapping action = mappings.Find(in_button_action_id);
    if (character->controller && !Operate(action)) character->controller->PushActionButton(action);
    push_action(action);
}

ButtonActionMapping PlayerUI::ResolveAction(ButtonActionMapping in_button_action_id) const {
    return IsPlaying() ? mappings.Find(in_button_action_id) : ButtonActionMapping::None;
}

static const std::map<ButtonActionMapping, PlayerUI::MenuButtonID>& MenuButtons() {
    using enum ButtonActionMapping;
    using Menu = PlayerUI::MenuButtonID;
    static const std::map<ButtonActionMapping, Menu> menus = {
        {SubMenu, Menu::Menu}, {SubMenu2, Menu::Menu},   {Pause, Menu::Pause},
        {Hume, Menu::Home},    {MiniMap, Menu::MiniMap}, {Toast, Menu::Toast},
        {Arena, Menu::Arena},  {Member, Menu::Member},   {Style, Menu::Style},
        {Soul, Menu::Soul},    {Team, Menu::Team},       {EnemyCooldown, Menu::EnemyCooldown}};
    return menus;
}

// Begins cursor mode one frame later. The key that begins cursor mode also ends it, so the same press would
// end it at once.
static Task<> BeginCursor(Ref<PlayerUI> hud) {
    co_await NextFrame();
    if (hud && !hud->GetCursolFlag()) hud->SetControllerFieldUI();
}

bool PlayerUI::Operate(ButtonActionMapping action) {
    if (action == ButtonActionMapping::AutoBattle) {
        AutoBattle();
        return true;
    }
    const auto menu = MenuButtons().find(action);
    const bool is_cursor = action == ButtonActionMapping::CursorMode &&
                           GameDataAccessor::instance()->IsFreeMode() && !GetCursolFlag();
    if (menu == MenuButtons().end() && !is_cursor) return false;
    // The menu will get the release events of the pressed buttons. Release the buttons here, or the character
    // would go on guarding or attacking.
    character->controller->ReleaseAll();
    if (is_cursor)
        BeginCursor(this).Forget();
    else
        PushMenuButton(menu->second);
    return true;
}

void PlayerUI::NotBattleOverrideActionMapping() {
    if (GameDataAccessor::instance()->IsFreeMode()) mappings.Add(freemode_action_id_list);
    mappings.Add(no_attack_action_id_list);
}

void PlayerUI::ClearOverrideActionMapping() {
    character->EndTeamAttack();
    InputIsAccepted();
    mappings.Clear();
    // `Clear` has also removed the mappings that block the party's buttons. Add these mappings again.
    if (is_party_off) mappings.Add(PartyMappings());
}

void PlayerUI::BlockParty(bool& is_blocked, bool in_block) {
    if (std::exchange(is_blocked, in_block) == in_block) return;
    if (in_block)
        mappings.Add(PartyMappings());
    else
        mappings.Remove(PartyMappings());
}

void PlayerUI::SetPartyButtonActive(bool in_interactable) {
    party_buttons->SetInteractable(in_interactable);
    BlockParty(is_party_off, !in_interactable);
}

void PlayerUI::InputIsProhibited() {
    if (!std::exchange(is_party_changing, true)) mappings.Add(ChangingMappings());
    camera_horizontal = camera_vertical = 0;
    if (joystick_camera) joystick_camera->SetEnabled(false);
}

void PlayerUI::InputIsAccepted() {
    if (std::exchange(is_party_changing, false)) mappings.Remove(ChangingMappings());
    if (joystick_camera) joystick_camera->SetEnabled(true);
}

void PlayerUI::TrampleEnable(bool in_enable) {
    using enum ButtonActionMapping;
    static const Mappings trample = {{Take, Trample}, {AttackStarted, Trample}};
    if (std::exchange(offers_trample, in_enable) == in_enable) return;
    if (in_enable)
        mappings.Add(trample);
    else
        mappings.Remove(trample);
    buttons->SetTrampleOffered(in_enable);
}

void PlayerUI::PushMenuButton(MenuButtonID in_id) {
    const auto events = EventManager::instance();
    if (!IsPlaying() || !visibility->IsWaiting() || (events && events->CheckEvent())) return;
    // While the screen is dark or fading, open no menu: the player wouldn't see why the field pauses.
    if (const auto ui = UIManager::instance(); ui && ui->GetFadeState() != Fade::State::Idle) return;
    if (in_id == MenuButtonID::Information && QuestUtility::GetCurrentQuestType() != QuestTypes::Daily)
        return;
    // In co-op only the pause button works, as other menus could take the player out of the shared field.
    if (MainUtility::IsMulti() && in_id != MenuButtonID::Pause)
        return UIManager::instance()->ShowInoperableMessage();
    // During a battle only these three buttons work, even if the battle is just beginning and the field's
    // buttons are still shown.
    const bool is_of_fights =
        in_id == MenuButtonID::Pause || in_id == MenuButtonID::Information || in_id == MenuButtonID::Toast;
    if (!is_of_fights && BattleManager::IsAnyBattle()) return;
    if (const auto battle = BattleManager::instance(); battle && battle->IsDecided()) return;
    if (auto log = PlayLogger::instance()) log->AddLog("Click", 1);
    if (in_id == MenuButtonID::Home) Out();
    if (in_id == MenuButtonID::Pause && events && BattleManager::instance()->IsBattleState())
        events->CreateEvent<BattlePauseMenuEvent>(EventData("open pause menu"));
    else
        menu_asked.Raise(in_id);
}

void PlayerUI::AutoBattle() {
    const auto& controller = character->controller;
    // In co-op, switch automatic fighting without saving the choice.
    if (MainUtility::IsMulti()) {
        if (controller) controller->is_auto = !controller->is_auto;
        return;
    }
    const auto game = GameDataAccessor::instance();
    bool& isAuto = game->temp->is_auto_battle;
    isAuto = !isAuto;
    // Save the choice with the player's settings.
    OperationParameter& operation = game->system->operation_data;
    if (isAuto)
        operation.AddAutoFlag(OperationParameter::Flag::Battle);
    else
        operation.DelAutoFlag(OperationParameter::Flag::Battle);
    if (controller) controller->is_auto = isAuto;
    if (buttons->auto_mark) buttons->auto_mark->SetActive(isAuto);
}

// Sticks

void PlayerUI::ConnectSticks() {
    if (joystick_move) {
        joystick_move->HorizontalAction = {this, [this](float value) { move_horizontal = value; }};
        joystick_move->VerticalAction = {this, [this](float value) { move_vertical = value; }};
        joystick_move->FlickAction = {this, &PlayerUI::FlickOnScreen};
    }
    if (joystick_camera) {
        joystick_camera->HorizontalAction = {this, [this](float value) { camera_horizontal = value; }};
        joystick_camera->VerticalAction = {this, [this](float value) { camera_vertical = value; }};
        joystick_camera->FlickAction = {this, &PlayerUI::FlickOnScreen};
    }
}

// After a flick on one of the on-screen sticks, the character dodges. The camera doesn't turn, even if the
// flick was on the camera's stick.
void PlayerUI::FlickOnScreen(glm::vec2 direction) {
    camera_horizontal = camera_vertical = 0;
    FlickAction(direction);
}

void PlayerUI::FlickAction(glm::vec2 direction) {
    flick_horizontal = direction.x;
    flick_vertical = direction.y;
    PushActionButton(ButtonActionMapping::Avoid);
}

void PlayerUI::FlickInitialize() {
    if (!flick_data) return;
    for (const auto& stick : {joystick_move, joystick_camera})
        if (stick) stick->FlickInitialize(&flick_data->joystick);
    if (game_pad_flick) game_pad_flick->Initialize(flick_data->game_pad);
}

void PlayerUI::SetFlickCheck(bool in_check, bool is_always) {
    for (const auto& stick : {joystick_move, joystick_camera})
        if (stick) stick->SetFlickCheck(in_check, is_always);
}

static float Flipped(float value, bool OperationParameter::* flipped) {
    const auto data = GameDataAccessor::instance();
    return data && data->system->operation_data.*flipped ? value : -value;
}
float PlayerUI::GetCameraHorizontal() const {
    return Flipped(camera_horizontal, &OperationParameter::is_flip_horizonal);
}
float PlayerUI::GetCameraVertical() const {
    return Flipped(camera_vertical, &OperationParameter::is_flip_vertical);
}

// Gamepad and keyboard

void PlayerUI::ShowGamepadButtons(ControllerData& data) const {
    const auto show = [&data](const auto& button, const char* action) {
        if (button) data.SetKeyGuideImage(action, &button->object());
    };
    show(buttons->home, "Main/Home");
    show(buttons->minimap, "Main/MiniMap");
    // Show the key that leads to the menus. In free mode, this is the key for cursor mode, in which the
    // player selects a menu button.
    if (GameDataAccessor::instance()->IsFreeMode())
        show(buttons->member, "Main/CursorMode");
    else
        show(buttons->menu, "Main/Menu");
    show(buttons->attack_button, "Main/Take");
    show(buttons->avoid_button, "Main/Defense");
    show(buttons->sa_skill_button, "Main/Skill1");
    show(buttons->grapple_skill_button, "Main/Skill2");
    show(buttons->special_button, "Main/Special");
    show(buttons->pause, "Main/Menu");
    show(buttons->auto_battle, "Main/AutoBattle");
    show(buttons->information, "Main/Information");
    for (int index = 0; const auto& member : party_buttons->party_chara_button_list) {
        const auto [change, attack] = PartyButtons::ActionsOf(index++);
        show(member->button, change);
        show(member->team_attack_button, attack);
    }
}

static void EndCursor(PlayerUI& hud, bool& is_on) {
    const auto keys = AndroidBackKeyManager::instance();
    if (std::exchange(is_on, false) && keys) keys->RemoveEvent({&hud, &PlayerUI::SetController});
}

void PlayerUI::SetController() {
    log::Info("SetController:Main");
    visibility->is_dont_fade_ui = is_battle;
    EndCursor(*this, is_cursor_mode);
    auto data = ControllerData::New(KeyGuideType::None, ControllerKeyName, 0,
                                    SolvaneActionsAssessor::ActionMapID::Main);
    data->onlyConextController = true;
    ShowGamepadButtons(*data);
    // Give these controls the lowest priority. A window may have opened while the field was being built, e.g.
    // for a new rank, and that window must keep the input.
    if (auto input = SolvaneActionsAssessor::instance()) input->SetLowestControllerData(std::move(data));
}

void PlayerUI::RemoveController() {
    EndCursor(*this, is_cursor_mode);
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(ControllerKeyName);
}

bool PlayerUI::GetCursolFlag() const { return is_cursor_mode || !GameDataAccessor::instance()->IsFreeMode(); }

void PlayerUI::SetControllerFieldUI() {
    visibility->is_dont_fade_ui = true;
    is_cursor_mode = true;
    // The cursor moves through the buttons in this order: the menu buttons, the map below them, and the
    // story's panels on the left.
    auto all = buttons->Menus();
    all.insert(all.end(), {buttons->home, buttons->menu, buttons->minimap});
    if (owner && owner->story_progress_ui)
        for (const auto* story :
             {&owner->story_progress_ui->sub_story, &owner->story_progress_ui->main_story})
            all.push_back(story->button);
    std::vector<Ref<SceneObject>> row;
    for (const auto& button : all)
        if (button && button->IsActiveAndInteractable()) row.push_back(&button->object());
    auto list = std::make_shared<ListControllerData>();
    list->SetGrid({row}, true);
    list->OnSelecte(cursor_choice);
    using Input = ControllerData::UICommonType;
    // This data has the same name as the controller data that SetController sets, and so replaces it.
    auto data = ControllerData::New(KeyGuideType::PopupOKCancelCursol, ControllerKeyName);
    data->SetListControllerData(list);
    const Callback<> leave(this, &PlayerUI::SetController);
    data->SetUICommonAction(Input::North, leave);
    // The button that begins cursor mode also ends it. For players who attack with the north button, this is
    // the west one.
    const auto& begin = SolvaneActionsAssessor::instance()->GetActions().Main.CursorMode().bindings.front();
    if (!begin.overridePath.empty()) data->SetUICommonAction(Input::West, leave);
    data->SetUICommonAction(Input::Cancel, leave);
    AndroidBackKeyManager::instance()->AddEvent(leave);
    data->SetUICommonAction(Input::Decide, {this, [this, list] {
                                                SetController();
                                                cursor_choice = list->GetCurrentBase();
                                                if (cursor_choice) cursor_choice->SelectController();
                                            }});
    data->SetFinished();
}

// Applies key bindings that the player has changed. Without saved ones, this removes those that an earlier
// player may have left.
void PlayerUI::SetConfigReflect() {
    const bool has_input = bool(SolvaneActionsAssessor::instance());
    if (has_input && !std::exchange(GameDataAccessor::instance()->system->is_input_reflect, true))
        KeyConfig::Load();
}

}
