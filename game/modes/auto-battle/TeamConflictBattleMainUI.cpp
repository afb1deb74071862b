/*
 * Drives the HUD of an auto battle: names, party HP bars, member buttons, battle speed and the
 * pause menu. A press enters through PushActionButton, and the callback stored in OnCreate turns
 * it into a speed change or a pause. The controller data is registered at BattleStart and dropped
 * at BattleEnd or on removal; it is also absent while the pause menu is open. The speed is held as
 * an index into battle_speed_list, from which the label and the auto mark are derived.
 */
#include "game/modes/auto-battle/TeamConflictBattleMainUI.h"

#include "engine/ui/Canvas.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/ui/BattlePauseMenuEvent.h"
#include "game/field/events/EventManager.h"
#include "game/modes/auto-battle/TeamConflictPartyCharaButton.h"
#include "game/world/ObjectManager.h"
#include "game/world/PawnObject.h"

namespace solvane {

static constexpr const char* kControlKey = "TeamConflict";

void TeamConflictBattleMainUI::OnCreate() {
    PlayerUI::OnCreate();
    SetCanvasEnabled(true);
    // Nothing in this class shows these buttons again, so that is left to the code that fills
    // them.
    for (const auto* side : {&player_party_chara_button_list, &enemy_party_chara_button_list})
        for (const auto& button : *side)
            button->SetActive(false);
    push_action = {this, [this](ButtonActionMapping action) {
                       if (action == ButtonActionMapping::AutoBattle) ChangeBattleSpeed();
                       if (action == ButtonActionMapping::Pause) Pause();
                   }};
}

void TeamConflictBattleMainUI::OnFrame() { visibility->Update(object().GetRequired<Canvas>(), {}, {}); }

// The player's character

SceneObject* TeamConflictBattleMainUI::GetPlayerTransform() const {
    // The result is null until SetPlayerController has been called, and also while the controller
    // has no owner.
    const PawnObject* pawn = battle_controller ? battle_controller->GetOwner() : nullptr;
    return pawn ? &pawn->object() : nullptr;
}

BattleParameter* TeamConflictBattleMainUI::battle_parameter() const {
    return battle_controller ? battle_controller->GetBattleParameter() : nullptr;
}

// Names and HP of both parties

void TeamConflictBattleMainUI::SetUserName(const std::string& in_user_name,
                                           const std::string& in_enemy_user_name) {
    user_name->text = in_user_name;
    enemy_user_name->text = in_enemy_user_name;
}

void TeamConflictBattleMainUI::SetPartyHpRatio(float in_player_ratio, float in_enemy_ratio) {
    player_party_hp_bar->SetRatio(in_player_ratio);
    enemy_party_hp_bar->SetRatio(in_enemy_ratio);
}

Ref<TeamConflictPartyCharaButton> TeamConflictBattleMainUI::GetPartyCharaButton(ObjectGroup in_group,
                                                                                int in_index) const {
    // A negative index becomes a huge size_t, so at() throws for it just as it does for an index
    // past the end.
    if (in_group == ObjectGroup::Player) return player_party_chara_button_list.at(size_t(in_index));
    if (in_group == ObjectGroup::Enemy) return enemy_party_chara_button_list.at(size_t(in_index));
    return nullptr;
}

// Buttons

void TeamConflictBattleMainUI::PushActionButton(ButtonActionMapping in_button_action_id) {
    using ActionMapID = SolvaneActionsAssessor::ActionMapID;
    // Presses made while another action map is current are dropped, not kept for later.
    if (SolvaneActionsAssessor::instance()->GetCurrentActionMapID() == ActionMapID::UICommon)
        PushAction(in_button_action_id);
}

void TeamConflictBattleMainUI::ChangeBattleSpeed() {
    // The index wraps around: with speeds 1, 2, 3 it goes 0, 1, 2, 0. The list must not be empty,
    // because the remainder is taken by its size.
    current_battle_speed_index = (current_battle_speed_index + 1) % battle_speed_list.size();
    ShowSpeed();
}

void TeamConflictBattleMainUI::ShowSpeed() {
    if (speed_text) speed_text->text = fmt::format("×{}", battle_speed());
    // The mark compares speeds, not indices: with 1, 2, 3 it is shown at 2 and 3.
    if (buttons->auto_mark) buttons->auto_mark->SetActive(battle_speed() != battle_speed_list.front());
}

void TeamConflictBattleMainUI::Pause() {
    // The HUD gives up its buttons before the menu opens, and the menu's close action registers
    // them again.
    RemoveControllerData();
    EventManager::instance()
        ->CreateEvent<TeamConflictBattlePauseMenuEvent>(EventData("open pause menu"))
        ->SetPauseMenuCloseAction({this, &TeamConflictBattleMainUI::SetControllerData});
}

void TeamConflictBattleMainUI::SetControllerData() {
    using Type = ControllerData::UICommonType;
    // Without this, a repeated call would overwrite the pointer to the earlier registration, and
    // that one could no longer be removed.
    RemoveControllerData();
    _controller = ControllerData::New(KeyGuideType::None, kControlKey);
    _controller->SetUICommonButton(speed_input, buttons->auto_battle);
    _controller->SetUICommonButton(Type::North, buttons->pause);
    _controller->SetFinished();
}

void TeamConflictBattleMainUI::RemoveControllerData() {
    const auto input = SolvaneActionsAssessor::instance();
    // The exchange empties _controller first, so a second call, such as OnRemove after BattleEnd,
    // does nothing.
    if (auto data = std::exchange(_controller, nullptr); input && data) input->RemoveControllerData(data);
}

void TeamConflictBattleMainUI::BattleEnd() {
    RemoveControllerData();
    push_action = nullptr;
}

}
