/*
 * Runs a party member in the rear guard and sends its HP and status effects to its button in the
 * HUD. A character arrives here either through the asynchronous Initialize, which builds its state
 * machine and skills, or through ChangePlayerController; both go through TakeRearGuard. The
 * Initialize without parameters fetches the navigation agent, which TargetSearch needs. Much of
 * the HUD code accepts a null `player_ui`, but expects the battle parameter to be set.
 */
#include "game/battle/control/AllyNPCContoroller.h"

#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/ui/HPBar.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"

namespace solvane {

void AllyNPCContoroller::Initialize() {
    SetTag(GameDefine::AllY_NPC_TAG);
    SetLayer(GameDefine::PLAYER_LAYER);
    nav_agent = owner->GetNavAgent();
}

void AllyNPCContoroller::TakeRearGuard() {
    AddAuthority(SkillTargetLookAt);
    DelAuthority(Staging);
    // An empty result is stored only if there is no target anyway, so a search that finds nothing
    // doesn't clear the current target.
    TakeSide(GameDefine::AllY_NPC_TAG, {this, [this](Ref<PawnObject> found) {
                                            if (found || !GetTargetObj()) SetTargetObj(found);
                                        }});
}

// The pointer is taken by value, so the coroutine keeps the parameter alive across its waits.
Task<> AllyNPCContoroller::Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) {
    TakeRearGuard();
    CreateMachine(*in_battle_parameter);
    if (player_ui) player_ui->PartyCharaButtonRemoveAllStatusIcon(*in_battle_parameter);
    owner->object().GetRequired<BattleComponent>().SetBattleParameter(*this, in_battle_parameter);
    owner->EnableCharacterController();
    HpCheck();
    // HpCheck has already run once for the initial HP; from here on the callback repeats it.
    in_battle_parameter->hp_check__callback = {this, [this] { HpCheck(); }};
    owner->object().SetActive(true);
    owner->SetAlpha(1, true);
    co_await NextFrame();
    state_machine->insert_anim().PauseAnim(
        BattleManager::instance()->battle_data_assessor->chara_change_anim_in, 0);
    co_await state_machine->InitSkill();
    // The action data is read after InitSkill has finished and is dereferenced without a check, so
    // it must exist by then.
    const BattleActionData& data = *GetBattleActionData();
    skill_lottery_order = data.skill_lottery_order_list;
    attack_wait_time = data.auto_attack_wait_time;
    stopping_distance = data.no_battle_stopping_distance;
    LoadCutIns();
    co_await NextFrame();
    // The character was active and opaque during the setup. Only now does it take the visibility
    // that the game's setting asks for, read after the last wait so that it is current.
    const bool visible = GameDataAccessor::instance()->game->ally_visible;
    owner->object().SetActive(visible);
    owner->SetAlpha(visible ? 1 : 0, true);
}

void AllyNPCContoroller::ChangePlayerController() {
    TakeRearGuard();
    TakeOver();
    ShowStatusEffects();
}

void AllyNPCContoroller::BattleStart() {
    // Overwrites whatever delay the previous battle left.
    current_auto_action_delay_time = start_auto_action_delay;
    PartyController::BattleStart();
}

void AllyNPCContoroller::BattleEnd(bool is_hp_heal) {
    PartyController::BattleEnd(is_hp_heal);
    BattleParameter& parameter = *GetBattleParameter();
    // The maximum, buffs included, is read after the base class has ended the battle, so it is the
    // value that holds at that point.
    if (is_hp_heal) parameter.SetCurrentHp(parameter.GetMaxHpBuffContainValue());
}

// HP bar and status effects

void AllyNPCContoroller::SetHpBarMax(int in_max_hp) {
    if (player_ui) player_ui->SetPartyCharaButtonMaxHp(*GetBattleParameter(), in_max_hp);
}

void AllyNPCContoroller::AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                         int is_direct_type) {
    // `is_direct_type` is a set of flags. AddStatusEffectIcon updates the maximum HP itself, so
    // that is done here only if the icon flag is missing.
    if (is_direct_type & StatusEffectDirectData::Icon)
        AddStatusEffectIcon(in_status_effect_type, in_effect_value);
    else if (SystemUtility::IsAddStatusEffectTypeHPGain(in_status_effect_type))
        SetHpBarMax(GetBattleParameter()->GetMaxHpBuffContainValue());
}

void AllyNPCContoroller::AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) {
    const BattleParameter& parameter = *GetBattleParameter();
    if (SystemUtility::IsAddStatusEffectTypeHPGain(in_status_effect_type)) {
        SetHpBarMax(parameter.GetMaxHpBuffContainValue());
        // The HP bar is separate from the button's bar that SetHpBarMax changes, so both need the
        // new maximum.
        if (hp_bar) hp_bar->SetMaxValue(float(parameter.GetMaxHpBuffContainValue()));
    }
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    if (player_ui && look && !look->stand_icon_addressable_name.empty())
        player_ui->PartyCharaButtonAddStatusIcon(parameter, look->stand_icon_addressable_name);
}

void AllyNPCContoroller::DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                            bool is_icon_visible) {
    const BattleParameter& parameter = *GetBattleParameter();
    // The maximum HP is updated even if `is_icon_visible` is false; that flag only decides whether
    // the icon is removed.
    if (SystemUtility::IsAddStatusEffectTypeHPGain(in_status_effect_type))
        SetHpBarMax(parameter.GetMaxHpBuffContainValue());
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    if (player_ui && look && is_icon_visible && !look->stand_icon_addressable_name.empty())
        player_ui->PartyCharaButtonRemoveStatusIcon(parameter, look->stand_icon_addressable_name);
}

void AllyNPCContoroller::RearGuardStatusEffectDamage(StatusEffectType in_status_effect_type, int in_param) {
    if (!state_machine || !state_machine->status_effect_data || !player_ui) return;
    const auto& looks = state_machine->status_effect_data->data;
    auto look = std::ranges::find(looks, in_status_effect_type, &StatusEffectDirectData::type);
    // A type without an entry in the table shows nothing, not even the number.
    if (look == looks.end()) return;
    // Of all types only `Injured` gets its own kind of number; any other type with an entry is
    // shown as `HPHeel`.
    const auto number = in_status_effect_type == StatusEffectType::Injured ? DamageNumberType::Injured
                                                                           : DamageNumberType::HPHeel;
    player_ui->PartyCharaButtonPlayStatusEffect(*GetBattleParameter(), look->ui_effect_addressable_name,
                                                number, in_param);
}

// Targets

bool AllyNPCContoroller::TargetSearch(bool in_down_check) {
    const auto found = Battle::BattleUtility::GetNearEnemyPawn(ObjectGroup::Player, *owner, in_down_check);
    // On failure the previous target, goal and destination stay as they were, so callers must
    // check the result.
    if (!found) return false;
    target_trans = &found->object();
    goal_pos = found->transform().Position();
    nav_agent->SetDestination(goal_pos);
    return true;
}

void AllyNPCContoroller::VigilanceAction() {
    // Circling needs a target. A call without one only searches, and circling can start with a
    // later call.
    if (GetTargetObj())
        Circle(0.01f);
    else
        TargetSearch(false);
}

}
