/*
 * Passes most requests about a fighter on to the objects that do the work: the state machine, the
 * battle component, the search collider and the BattleParameter. `StateMachineInitialize` creates
 * the state machine and shares it with the owner. Many methods use it without a null check and may
 * run only after that, while the queries that test the pointer give a neutral answer before. In
 * each frame, `Action` steps the component, the collider, the current routine and the state
 * machine, in that order. Changes of action go through `SendEvent`, which keeps the action id and
 * the weapon's visibility in step with the accepted request.
 */
#include "game/battle/control/BattleController.h"

#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/CollateralBlownAwayCollider.h"
#include "game/battle/pawn/OccurCondition.h"
#include "game/battle/pawn/SearchCollider.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/PassiveSkill.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"

namespace solvane {

BattleController::BattleController() = default;
BattleController::~BattleController() = default;

// This base version leaves the values unused and only waits for the next frame. A subclass that
// needs them has to store them in its override.
Task<> BattleController::Initialize(std::shared_ptr<BattleParameter>) { co_await NextFrame(); }

// The controller and the owner refer to the same machine, and both are set before the two virtual
// calls, so overrides can already use `state_machine`. Its `attack_collider` and
// `battle_controller` are filled in only afterwards, so those overrides must not rely on them.
void BattleController::StateMachineInitialize() {
    auto machine = Make<BattlePawnActionStateMachine>(*owner);
    state_machine = machine;
    owner->state_machine = std::move(machine);
    StateMachineTransitionInitialize();
    StartStateSetting();
    state_machine->attack_collider = owner->object().GetInChildren<AttackCollider>(true);
    state_machine->battle_controller = this;
    is_multiplay_send_event = GameDataAccessor::instance()->game->multiplay;
}

void BattleController::Action(float in_delta_time) {
    // The routine in `action_event` takes no arguments, so it has to find the frame's time in this
    // member. Set it before the routine runs.
    delta_time = in_delta_time;
    if (battle_component) battle_component->PlayableUpdate(in_delta_time);
    if (search_collider) search_collider->PlayableUpdate(in_delta_time);
    // Call a copy, as the callback may replace `action_event`.
    const Callback<> now = action_event;
    now();
    // Stepped last, so that an event which the routine has just sent can take effect in this frame
    // instead of the next.
    if (state_machine) state_machine->PlayableUpdate(in_delta_time);
}

void BattleController::BattleStart() { state_machine->BattleStart(); }

// The flag has no effect here; healing at the end of a battle is left to overrides.
void BattleController::BattleEnd(bool) { state_machine->BattleEnd(); }

// Needs the state machine, the battle component and a BattleParameter. Clearing the target also
// resets the search angle, through SetTargetObj. Idle is requested last, when the target, the
// pressed buttons and the parameters have already been reset.
void BattleController::Reset() {
    SetTargetObj(nullptr);
    state_machine->BattleEnd();
    state_machine->normal_attack = false;
    battle_component->damege_flag = true;
    battle_component->system_invincible_flag = false;
    is_guard_pressed = is_attack_pressed = false;
    GetBattleParameter()->Reset();
    state_machine->insert_anim().Reset();
    SendEvent(ActionStateEventId::Idle);
}

Task<> BattleController::UpdateParameter(std::shared_ptr<BattleParameter> in_battle_parameter) {
    // Carry the callback over before the next line replaces the old BattleParameter. After that,
    // GetBattleParameter would return the new one, and the old callback would be out of reach.
    in_battle_parameter->hp_check__callback = GetBattleParameter()->hp_check__callback;
    battle_component->SetBattleParameter(*this, in_battle_parameter);
    co_await state_machine->InitSkill();
}

// Both lists are in place before InitSkill runs, so the skills are set up from the new lists.
// Without a state machine, only the component's lists change.
Task<> BattleController::RefreshSkilllist(MasterRows<SkillSetMasterData> active_skill_list,
                                          MasterRows<SkillSetMasterData> passive_skill_list) {
    battle_component->ClearAllSkill();
    battle_component->SetActiveSkillList(active_skill_list);
    battle_component->SetPassiveSkillList(passive_skill_list);
    if (state_machine) co_await state_machine->InitSkill();
}

bool BattleController::SendEvent(ActionStateEventId in_state_id) {
    if (!state_machine || !state_machine->IsRunning()) return false;
    // A machine that is leaving a state is stepped first, so that its pending change is dealt with
    // before the new event is offered.
    if (state_machine->IsExiting()) state_machine->SendEventUpdade();
    if (!state_machine->SendEvent(int(in_state_id))) return false;
    // Set as soon as the event is accepted, although the state itself starts only in the machine's
    // next step. SetDamageData relies on this id. A refused event has returned above and changes
    // neither the id nor the weapon.
    state_machine->current_action_state_id = in_state_id;
    const auto& data = state_machine->battle_action_data;
    // Without action data the condition is false, and the weapon is hidden.
    SetWeaponVisibility(data && data->GetWeaponVisible(in_state_id));
    return true;
}

// Sends the event straight to the machine, so `current_action_state_id` and the weapon's
// visibility stay as they are. The goal is stored before the event is sent, so that it is there
// when the walk starts. Where SendEvent would give up because the machine isn't running, this
// method steps the machine first.
void BattleController::MapChangeMove(glm::vec3 in_goal_pos) {
    state_machine->map_change_move_goal = in_goal_pos;
    if (!state_machine->IsRunning()) state_machine->SendEventUpdade();
    state_machine->SendEvent(int(ActionStateEventId::MapChange));
}

// The fighter's parameters, body and current action

BattleParameter* BattleController::GetBattleParameter() const {
    // The component's shared pointer keeps ownership. Don't hold on to the raw pointer across
    // UpdateParameter, which replaces the object.
    return battle_component ? battle_component->GetBattleParameter().get() : nullptr;
}

const std::shared_ptr<const BattleActionData>& BattleController::GetBattleActionData() const {
    return state_machine->battle_action_data;
}

const Transform* BattleController::GetPawnTransform() const { return owner ? &owner->transform() : nullptr; }

SceneObject* BattleController::GetBoneTransform(HumanBone in_bone) const {
    return owner ? owner->GetBoneTransform(in_bone) : nullptr;
}

// Unlike the two getters above, the height and the radius need a living owner with a character
// controller.
float BattleController::GetPawnHeight() const { return owner->GetCharacterController()->height; }

float BattleController::GetPawnRadius() const { return owner->GetCharacterController()->radius; }

float BattleController::hate_factor_value() const {
    const BattleParameter* parameter = GetBattleParameter();
    // The factor is multiplied with the hate, so 1 leaves the hate unchanged.
    return parameter ? parameter->hate_factor_value : 1;
}

bool BattleController::IsBattle() const { return state_machine && state_machine->is_battle(); }

bool BattleController::IsAttack() const {
    return state_machine && (state_machine->current_skill || state_machine->current_normal_attack_skill);
}

bool BattleController::IsCurrentState(std::string_view in_check_state_name) const {
    return state_machine && state_machine->CurrentStateName() == in_check_state_name;
}

bool BattleController::IsCurrentState(
    std::initializer_list<std::string_view> in_check_state_name_list) const {
    if (!state_machine) return false;
    const std::string now = state_machine->CurrentStateName();
    return std::ranges::find(in_check_state_name_list, now) != in_check_state_name_list.end();
}

// Targets

void BattleController::SetTargetObj(Ref<FieldObject> in_target_obj) {
    // Test the target here, before the next line moves it away.
    if (!in_target_obj && search_collider) search_collider->ResetSearchAngle();
    if (state_machine) state_machine->SetTargetObj(std::move(in_target_obj));
}

Ref<FieldObject> BattleController::GetTargetObj() const {
    return state_machine ? state_machine->GetTargetObj() : nullptr;
}

glm::vec3 BattleController::GetTargetPos() const {
    const Ref<FieldObject> target = GetTargetObj();
    // With the fallback, the distance from the character to this position is 0 when there is no
    // target. Callers that must tell this apart from a target at the same spot should ask
    // GetTargetObj.
    return (target ? target->transform() : owner->transform()).Position();
}

bool BattleController::IsTargetAngle() const {
    const Ref<FieldObject> target = GetTargetObj();
    return target && search_collider && search_collider->IsAngle(target->transform());
}

// Without a search collider the value is dropped, not kept for later. The getters then return 0.
void BattleController::SetSearchAngle(float in_angle) {
    if (search_collider) search_collider->SetSearchAngle(in_angle);
}

float BattleController::GetSearchAngle() const {
    return search_collider ? search_collider->GetSearchAngle() : 0;
}

void BattleController::SetSearchDistance(float in_distance) {
    if (search_collider) search_collider->SetSearchDistance(in_distance);
}

float BattleController::GetSearchDeistance() const {
    return search_collider ? search_collider->GetSearchDeistance() : 0;
}

void BattleController::SetSearchColliderAcctive(bool is_active) {
    if (search_collider) search_collider->object().SetActive(is_active);
}

// Tells the battle who has discovered something, but not what was found.
void BattleController::Discover(const Ref<FieldObject>&) {
    if (auto battle = BattleManager::instance()) battle->TargetNotice(owner);
}

// Death and damage

void BattleController::Dead() {
    // The member is emptied before the callback runs, so the callback can't run twice, even if it
    // leads to another call of Dead.
    std::exchange(dead_action, {})();
    if (state_machine && state_machine->ability) state_machine->ability->OwnerDead();
}

void BattleController::SetDamageData(DamageAction in_damage_data) {
    using enum ActionStateEventId;
    // SendEvent sets this id when it accepts a request, so the grapple's reaction is protected
    // even before the grapple's state has started.
    const auto action = state_machine->current_action_state_id;
    if (action != GrappleDamage && action != ThrowTech) state_machine->damage_action_data = in_damage_data;
}

void BattleController::AddCollateralBlownAway(const AttackColliderParameter& in_parameter,
                                              DamageAction in_damage_action_data) {
    // A reference to the machine's own member: the collider made on the first call is stored there
    // and reused by later calls. Only that first creation needs a BattleManager.
    Ref<CollateralBlownAwayCollider>& volume = state_machine->collateral_blown_away;
    if (!volume) {
        volume = BattleManager::instance()->battle_data_assessor->CreateCollateralBlownAwayCollider(
            owner->object());
        volume->SetOwner(*owner);
    }
    // The tag and the data are renewed on each call, and before the collider is activated, so that
    // it can't hit with the values of an earlier blow.
    volume->SetData(owner->object().tag, in_parameter, in_damage_action_data);
    volume->SetColliderActive(true);
}

// Attack and guard

bool BattleController::IsTeamAttackSkillFire() const {
    return state_machine && state_machine->team_attack_skill();
}

// Takes the skill by value, as the coroutine may be suspended while the caller's object goes away.
// The state is checked after the wait, so the choice between Idle and Guard fits what the
// character is doing by then.
Task<> BattleController::SwitchGuard(GameSkillParameter in_guard_skill_param) {
    if (in_guard_skill_param.skill_master_data)
        co_await state_machine->SetAvoidSkill(std::move(in_guard_skill_param));
    SendEvent(IsCurrentState("PawnGuardActionState") ? ActionStateEventId::Idle : ActionStateEventId::Guard);
}

// The two flags are cleared first, so they are off even if the machine refuses the Idle event.
void BattleController::GuardCancel() {
    is_guard_pressed = false;
    if (BattleParameter* parameter = GetBattleParameter()) parameter->is_guard = false;
    SendEvent(ActionStateEventId::Idle);
    // Step the state machine now, so that the guard ends in this frame.
    state_machine->SendEventUpdade();
}

void BattleController::GuardDamageAssistRotation(glm::quat in_rotation) {
    state_machine->GuardDamageAssistRotation(in_rotation);
}

void BattleController::GuardGaugeDamage(float in_ratio) {
    if (state_machine->guard_gauge) state_machine->guard_gauge->Damage(in_ratio);
}

void BattleController::GrappleMoveStart(float in_speed) { state_machine->GrappleMoveStart(in_speed); }
void BattleController::GrappleMoveEnd() { state_machine->GrappleMoveEnd(); }
void BattleController::SetHitStopTime(const Curve& in_hit_stop) { state_machine->SetHitStop(in_hit_stop); }
void BattleController::SkillCoolTimeGain(float in_param) { state_machine->SkillCoolTimeGain(in_param); }
void BattleController::SkillCoolTimeFall(float in_param) { state_machine->SkillCoolTimeFall(in_param); }
void BattleController::StopSkillEffct() { state_machine->StopSkillEffct(); }
void BattleController::InsertAnimCancel() { state_machine->insert_anim().Cancel(); }

float BattleController::GetSkillCoolTimeRatio(SkillType in_skill_type) const {
    return state_machine->GetSkillCoolTimeRatio(in_skill_type);
}

// Occur conditions: events that have happened to the fighter, and that skills and abilities depend on

int BattleController::GetOccurConditionData(skill::SkillEffectCondition in_occur) const {
    // Like the other methods for occur conditions, needs a BattleParameter that has already been
    // set.
    return GetBattleParameter()->occur_condition().GetData(in_occur);
}

int BattleController::GetOccurConditionDataForAbility(skill::SkillEffectCondition in_occur) const {
    return GetBattleParameter()->occur_condition().GetDataForAbility(in_occur);
}

void BattleController::SetOccurConditionData(skill::SkillEffectCondition in_occur, int in_value) {
    GetBattleParameter()->occur_condition().SetData(in_occur, in_value);
}

void BattleController::ResetOccurConditionData() { GetBattleParameter()->occur_condition().ResetData(); }

void BattleController::ResetOccurConditionDataForAbility() {
    GetBattleParameter()->occur_condition().ResetDataForAbility();
}

void BattleController::SetHitEnemyHpRatio(float in_hp_ratio) {
    GetBattleParameter()->occur_condition().SetHitEnemyHPRatio(in_hp_ratio);
}

bool BattleController::IsHitEnemyHPRatioOrMore(float in_value) const {
    return GetBattleParameter()->occur_condition().IsHitEnemyHPRatioOrMore(in_value);
}

bool BattleController::IsHitEnemyHPRatioOrLess(float in_value) const {
    return GetBattleParameter()->occur_condition().IsHitEnemyHPRatioOrLess(in_value);
}

void BattleController::SkillEffectConditionNotice(const Ref<BattleController>& in_notice_controller,
                                                  skill::SkillEffectCondition in_skill_effect_condition) {
    if (state_machine && state_machine->ability)
        state_machine->ability->SkillEffectConditionNotice(in_notice_controller, in_skill_effect_condition);
}

// Without an ability the id is dropped; it isn't kept for an ability that is added later.
void BattleController::SetAbilityUniqueID(std::string in_unique_id) {
    if (state_machine && state_machine->ability)
        state_machine->ability->SetAbilityUniqueID(std::move(in_unique_id));
}

void BattleController::AbilityRefreshBaseStatusEffectDic() {
    state_machine->AbilityRefreshBaseStatusEffectDic();
}

void BattleController::HpCheck() {
    const BattleParameter* parameter = GetBattleParameter();
    // SetOccurConditionData uses the parameters without a check, so leave before calling it.
    if (!parameter) return;
    // The comparison is stored as a number: 350 HP give 1, and 0 HP give 0.
    SetOccurConditionData(skill::SkillEffectCondition::NoDead, parameter->current_hp() > 0);
    if (auto battle = BattleManager::instance())
        battle->HPLowestControllerDicUpdate(Battle::BattleUtility::GetObjectGroupType(owner->object().tag));
}

// Status effects

bool BattleController::AddStatusEffect(float in_probability,
                                       std::shared_ptr<StatusEffect> in_status_effect_data, bool in_send) {
    // Without a component nothing can be added or renewed, so the result is false.
    return battle_component &&
           battle_component->AddStatusEffect(in_probability, std::move(in_status_effect_data), in_send);
}

void BattleController::DeleteStatusEffect(const std::string& in_guid, bool in_send) {
    if (battle_component) battle_component->DeleteStatusEffect(in_guid, in_send);
}

void BattleController::DeleteStatusEffect(int in_type, bool in_send) {
    if (battle_component) battle_component->DeleteStatusEffect(in_type, in_send);
}

}
