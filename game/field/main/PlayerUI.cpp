#include "game/field/main/PlayerUI.h"

#include "engine/ui/Canvas.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/HPBar.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"
#include "game/field/events/EventManager.h"

namespace solvane {

void PlayerUI::OnCreate() {
    SingletonBehaviour::OnCreate();
    if (auto ui = UIManager::instance())
        ui->player_held.Add(this, [this](bool held) { IsPlayerMove = !held; });
}

void PlayerUI::SetCanvasEnabled(bool in_enabled) {
    if (auto canvas = object().Get<Canvas>()) canvas->SetEnabled(in_enabled);
}

SceneObject* PlayerUI::GetPlayerTransform() const {
    return character->controller ? &character->controller->GetOwner()->object() : nullptr;
}

void PlayerUI::AutoBattle() {
    const auto game = GameDataAccessor::instance();
    bool& isAuto = game->temp->is_auto_battle;
    isAuto = !isAuto;
    // Remembered with the player's settings.
    OperationParameter& operation = game->system->operation_data;
    if (isAuto)
        operation.AddAutoFlag(OperationParameter::Flag::Battle);
    else
        operation.DelAutoFlag(OperationParameter::Flag::Battle);
    if (character->controller) character->controller->is_auto = isAuto;
}

void PlayerUI::PushActionButton(ButtonActionMapping in_button_action_id) {
    if (character->controller) character->controller->PushActionButton(mappings.Find(in_button_action_id));
}

void PlayerUI::PushMenuButton(MenuButtonID in_id) {
    const auto events = EventManager::instance();
    if (!events || !events->CheckEvent()) menu_asked.Raise(in_id);
}

bool PlayerUI::GetCursolFlag() const { return is_cursor_mode || !GameDataAccessor::instance()->IsFreeMode(); }

void PlayerUI::TrampleEnable(bool in_enable) {
    const OverrideActionMapping trample = {ButtonActionMapping::AttackStarted, ButtonActionMapping::Trample};
    // However often it is told.
    mappings.Remove(trample);
    if (in_enable) mappings.Add(trample);
}

void PlayerUI::SetFlickCheck(bool in_check, bool is_always) { is_flick_check = in_check || is_always; }

void PlayerUI::ResetSkillIcon(const BattleController& in_controller) {
    buttons.skill_icons.clear();
    for (const GameSkillParameter& skill : *in_controller.GetBattleParameter()->skills)
        if (skill.skill_master_data)
            buttons.skill_icons[SkillType(skill.skill_master_data->skill_type)] =
                skill.skill_master_data->skillIcon;
}

void PlayerUI::PartyCharaButtonPlayStatusEffect(const BattleParameter& in_member,
                                                const std::string& in_effect, DamageNumberType in_number,
                                                int in_value) {
    HudButtons::PartyButton& button = buttons.party[&in_member];
    button.effect = in_effect;
    button.number = in_number;
    button.value = in_value;
}

void PlayerUI::SetPlayerMaxHp(int in_max_hp) {
    if (player_hp_bar) player_hp_bar->SetMaxValue(float(in_max_hp));
}

void PlayerUI::SetPartyCharaButtonMaxHp(const BattleParameter& in_member, int in_max_hp) {
    buttons.party[&in_member].max_hp = in_max_hp;
}

void PlayerUI::PartyCharaButtonAddStatusIcon(const BattleParameter& in_member, const std::string& in_icon) {
    ++buttons.party[&in_member].status_icons[in_icon];
}

void PlayerUI::PartyCharaButtonRemoveStatusIcon(const BattleParameter& in_member,
                                                const std::string& in_icon) {
    auto& icons = buttons.party[&in_member].status_icons;
    auto shown = icons.find(in_icon);
    if (shown != icons.end() && --shown->second <= 0) icons.erase(shown);
}

void PlayerUI::PartyCharaButtonRemoveAllStatusIcon(const BattleParameter& in_member) {
    buttons.party[&in_member].status_icons.clear();
}

}
