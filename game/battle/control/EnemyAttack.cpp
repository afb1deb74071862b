/*
 * Runs an attack order from the draw of an attack to the report that it is over. `AttacklLottery`
 * picks a first step by condition and weight, stores the later steps in `next_action`, and lets
 * `TakeSkill` set the skill and the distance to stop at. `AttackAction` then walks the enemy to
 * its target and hands over to one of the start methods, which retry until the state machine
 * accepts their event. When an attack is over, `AttackEnd` moves on to the next stored step or, if
 * there is none, clears the attack state and calls `EndOrder`.
 */
#include "engine/core/Random.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/skill/DamageFormula.h"

// How an enemy chooses its attack, approaches its target and attacks.
namespace solvane {

using Type = EnemyAttackActionType;

// The three SA actions share one skill type. What tells them apart is the charge level, so
// `current_attack_action_type` is kept beside the skill type for `UpdateChargeHold`. Actions
// without a case, such as `Wait`, give `None`, which the callers take as "no attack".
static SkillType ConvertSkillType(EnemyAttackActionType in_type) {
    switch (in_type) {
    case Type::Normal:
        return SkillType::Normal;
    case Type::SA:
    case Type::SACharge:
    case Type::SAChargeSecond:
        return SkillType::SA;
    case Type::Grapple:
        return SkillType::Grapple;
    case Type::Guard:
        return SkillType::Guard;
    case Type::Special:
        return SkillType::Special;
    case Type::Trample:
        return SkillType::Trample;
    case Type::Gord:
        return SkillType::Goad;
    default:
        return SkillType::None;
    }
}

// Choice of the attack

template <class T> static int DrawIndex(const std::vector<T>& choices) {
    std::vector<int> weights;
    for (const T& choice : choices)
        weights.push_back(choice.weight);
    return skill::SkillUtility::Lottery(weights);
}

const EnemyAttackActionGroup*
EnemyController::EnemyAttackActionGroupLottery(AttackConditionType in_condition) const {
    std::vector<int> weights;
    // Both lists grow together, so the index drawn from `weights` also fits `groups`. The pointers
    // lead into `attack_action_data` and are valid only until that data is replaced.
    std::vector<const EnemyAttackActionGroup*> groups;
    for (const EnemyAttackActionGroup& group : attack_action_data.attack_action_group) {
        if (group.condition != in_condition) continue;
        groups.push_back(&group);
        weights.push_back(group.weight);
    }
    return groups.empty() ? nullptr : groups.at(size_t(skill::SkillUtility::Lottery(weights)));
}

// Only SA, guard and grapple skills can be unavailable here. Other actions, `Wait` included, stay
// in the draw.
bool EnemyController::IsActionAvailable(EnemyAttackActionType in_type) const {
    switch (ConvertSkillType(in_type)) {
    case SkillType::SA:
        return state_machine->IsSASkillAvailable();
    case SkillType::Guard:
        return state_machine->IsGuardSkillAvailable();
    case SkillType::Grapple:
        return state_machine->IsGrappleSkillAvailable();
    default:
        return true;
    }
}

EnemyAttackAction EnemyController::EnemyAttackActionLottery(const std::vector<EnemyAttackAction>& in_actions,
                                                            int check_step) const {
    std::vector<EnemyAttackAction> actions;
    std::ranges::copy_if(in_actions, std::back_inserter(actions), [&](const EnemyAttackAction& action) {
        return action.step == check_step && IsActionAvailable(action.action_type);
    });
    // If no action passes the filter, nothing can be drawn and the enemy gets `Wait`. That has no
    // skill type, so `AttacklLottery` ends the order.
    const int chosen = DrawIndex(actions);
    return chosen >= 0 ? actions.at(size_t(chosen))
                       : EnemyAttackAction{.action_type = Type::Wait, .weight = 100};
}

// A target without a battle controller counts as meeting the three target conditions, so such a
// target doesn't block an attack. `Guard` is about the enemy itself: it holds once a hit has
// landed on the guard that `StartGuard` raised.
bool EnemyController::IsAttackCondition(AttackConditionType in_condition) const {
    const auto pawn = GetTargetObj().As<PawnObject>();
    const auto target = pawn ? pawn->GetController<BattleController>() : nullptr;
    switch (in_condition) {
    case AttackConditionType::Guard:
        return is_guard_damage;
    case AttackConditionType::TargetSwoon:
        return !target || target->GetBattleParameter()->IsSwoon();
    case AttackConditionType::TargetDown:
        return !target || target->IsDown();
    case AttackConditionType::TargetAttack:
        return !target || target->IsAttack();
    default:
        return true;
    }
}

// Returns the first skill of this type, or null. Entries without master data are skipped, so
// callers may read `skill_master_data` of the result unchecked.
const GameSkillParameter* EnemyController::FindSkill(SkillType in_type) const {
    const auto& skills = *GetBattleParameter()->skills;
    auto found = std::ranges::find_if(skills, [in_type](const GameSkillParameter& skill) {
        return skill.skill_master_data && skill.skill_master_data->skill_type == int(in_type);
    });
    return found != skills.end() ? &*found : nullptr;
}

void EnemyController::TakeSkill(const GameSkillParameter& in_skill, SkillType in_type) {
    current_skill_type = in_type;
    // The distance is drawn anew for each attack. With a minimum of 2 and a maximum of 4, the
    // enemy may stop at 3 this time and closer the next.
    attack_stopping_distance =
        Random::Range(in_skill.skill_master_data->min_distance, in_skill.skill_master_data->max_distance);
    // Without a distance, stop one metre away, as two characters can't stand in the same place.
    if (attack_stopping_distance <= 0) attack_stopping_distance = 1;
}

// Whether the enemy may taunt. Forbidden if the enemy is the only one left of its group, or if its target is
// too near.
bool EnemyController::IsGoadDistance() const {
    const GameSkillParameter* goad = FindSkill(SkillType::Goad);
    if (filed_last_enemy || !goad || !GetTargetObj()) return false;
    // `TargetDistance` is compared with squares, here and in `IsAttackDistance`. A minimum of 3
    // therefore needs a value of at least 9.
    const float min = goad->skill_master_data->min_distance;
    return TargetDistance() >= min * min;
}

// Either sets `current_skill_type` through `TakeSkill` or calls `EndOrder`; `SetOrder` relies on
// this to see whether there is an attack.
void EnemyController::AttacklLottery() {
    next_action.clear();
    std::optional<EnemyAttackAction> chosen;
    // The list's order is the priority. The first condition that holds and has a group decides,
    // even if its draw gives `Wait`; later conditions are then not tried.
    for (AttackConditionType condition : check_attack_condition_list) {
        const EnemyAttackActionGroup* group = EnemyAttackActionGroupLottery(condition);
        if (!group || !IsAttackCondition(condition)) continue;
        chosen = EnemyAttackActionLottery(group->action, 1);
        // Only step 1 is drawn. The later steps are all kept in their listed order: with steps 1,
        // 1, 2 and 3, one of the first two is drawn, and 2 and 3 follow it.
        std::ranges::copy_if(group->action, std::back_inserter(next_action),
                             [](const EnemyAttackAction& action) { return action.step >= 2; });
        break;
    }
    if (!chosen) return EndOrder();
    SkillType type = ConvertSkillType(chosen->action_type);
    // A taunt turns into a normal attack if the target is too near or the enemy is the last of its
    // group. If the taunt skill or the target is missing, the order ends instead.
    if (type == SkillType::Goad && !IsGoadDistance()) {
        if (!filed_last_enemy && (!FindSkill(SkillType::Goad) || !GetTargetObj())) return EndOrder();
        type = SkillType::Normal;
    }
    const GameSkillParameter* skill = type == SkillType::None ? nullptr : FindSkill(type);
    if (!skill) return EndOrder();
    TakeSkill(*skill, type);
    current_attack_action_type = chosen->action_type;
    attack_extension = 3;
}

// Combos

bool EnemyController::NextAttackAction() {
    if (next_action.empty()) return false;
    // Copied, as `pop_front` destroys the element. The step is removed before it is checked, so a
    // step that fails is dropped and not tried again. `attack_extension` isn't renewed here: all
    // steps of a combo share the time set by the lottery.
    const EnemyAttackAction next = next_action.front();
    next_action.pop_front();
    const SkillType type = ConvertSkillType(next.action_type);
    const GameSkillParameter* skill = type == SkillType::None ? nullptr : FindSkill(type);
    if (!IsAttackCondition(next.condition) || !skill || (type == SkillType::Goad && !IsGoadDistance()))
        return false;
    TakeSkill(*skill, type);
    current_attack_action_type = next.action_type;
    return true;
}

// Whether the enemy continues its combo with another normal attack.
bool EnemyController::IsNextCombo() const {
    const size_t next = size_t(std::max(0, state_machine->current_skill_index));
    return !next_action.empty() && next_action.front().action_type == Type::Normal &&
           IsAttackCondition(next_action.front().condition) &&
           next < state_machine->normal_attack_skill_list.size();
}

void EnemyController::ComboAction() {
    if (IsLocomotionState()) return Resume();
    state_machine->normal_attack = IsNextCombo() && IsNormalPossible();
    if (state_machine->normal_attack) PushActionButton(Type::NormalCombo);
}

void EnemyController::AttackEnd() {
    current_hold = false;
    state_machine->normal_attack = false;
    // The flag is set by `AttackAction` and cleared by `SetOrder`. If it is unset, the attack that
    // ends belongs to an earlier order, and the current order must not be reported as over.
    if (!std::exchange(is_attack_order_begun, false)) return SetRoutine(&EnemyController::Resume);
    // Must come before `is_guard_damage` is cleared, as the next step may depend on it: a guard
    // followed by a normal attack with the condition `Guard` strikes back only after a blocked
    // hit.
    if (NextAttackAction()) return SetRoutine(&EnemyController::Resume);
    guard_damage = nullptr;
    is_guard_damage = change_direction = false;
    attack_extension = 3;
    order = nullptr;
    action_event = nullptr;
    SelectVigilanceDirection();
    EndOrder();
}

// Approach and attack

void EnemyController::ApproachTarget() {
    // `IsAttackDistance` reads the reach from the agent, so this must run before the start methods
    // check the distance.
    nav_agent->stoppingDistance = attack_stopping_distance;
    nav_agent->speed = owner->move_speed;
    goal_pos = GetTargetPos();
    owner->is_rotation = true;
    Chase();
    SetWeaponVisibility(current_skill_type != SkillType::Guard);
}

bool EnemyController::IsAttackDistance() {
    const float reach = nav_agent->stoppingDistance;
    return TargetDistance() <= reach * reach;
}

void EnemyController::AttackAction() {
    if (!IsBattle()) {
        action_event = nullptr;
        return StopMove();
    }
    is_attack_order_begun = true;
    // Once the time is up, the steps still stored fail here one after another, until `AttackEnd`
    // finds none left and ends the order.
    if (!GetTargetObj() || attack_extension <= 0) return AttackEnd();
    if (!nav_agent->Enabled()) return;
    ApproachTarget();
    // Count down the time in which the enemy must reach its target. Without this limit, a target that flees
    // would keep the EnemyGroupAI waiting until its `attack_order_cancel_time` is over.
    if (IsLocomotionState()) attack_extension -= delta_time;
    switch (current_skill_type) {
    case SkillType::Guard:
        return StartGuard();
    case SkillType::Normal:
        return StartNormalAttack();
    default:
        return StartSkill();
    }
}

// Must be called when an attack has begun. Makes sure that AttackEnd runs at the attack's end, and that
// `Resume` starts the attack again if a hit interrupts the attack.
void EnemyController::AttackStarted(EnemyAttackActionType in_action) {
    // In co-op, this sends the attack to the other clients.
    PushActionButton(in_action);
    state_machine->attack_end_action = {this, &EnemyController::AttackEnd};
    SetRoutine(&EnemyController::Resume);
    StopMove();
}

void EnemyController::StartGuard() {
    if (!state_machine->IsGuardSkillAvailable()) return AttackEnd();
    if (!SendEvent(ActionStateEventId::Guard)) return;
    guard_damage = {this, [this] { is_guard_damage = true; }};
    AttackStarted(Type::Guard);
}

void EnemyController::StartNormalAttack() {
    // `SendEvent` comes last because it changes the state; it must not be sent while the target is
    // out of reach.
    if (!IsAttackDistance() || !IsNormalPossible() || !SendEvent(ActionStateEventId::Attack)) return;
    AttackStarted(Type::Normal);
    state_machine->next_normal_attack_action = {this, [this] {
                                                    if (!NextAttackAction()) AttackEnd();
                                                }};
    // Replaces the routine that `AttackStarted` has just set, so it must follow that call.
    // `ComboAction` returns to `Resume` by itself.
    SetRoutine(&EnemyController::ComboAction);
}

void EnemyController::StartSkill() {
    const auto event = SendAttackStateId(current_skill_type);
    if (!event) return AttackEnd();
    if (!IsAttackDistance() || !SendEvent(*event)) return;
    AttackStarted(current_attack_action_type);
    if (current_skill_type == SkillType::SA) UpdateChargeHold();
}

// Charges the skill up to the level that the attack needs, as a player does by holding the button.
void EnemyController::UpdateChargeHold() {
    const int levels = int(state_machine->sa_attack_skill_list.size());
    const int wanted = current_attack_action_type == Type::SAChargeSecond ? 2
                       : current_attack_action_type == Type::SACharge     ? 1
                                                                          : 0;
    // Holds only if the wanted level exists. For `SAChargeSecond` with three levels, the hold
    // lasts through indexes 0 and 1 and ends at 2; with two levels, 2 > 2 is false and the skill
    // isn't charged at all.
    current_hold = levels > wanted && state_machine->now_charge_index < wanted;
}

}
