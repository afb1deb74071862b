/*
 * Stores the finished skills and answers which of them can be used and how far their cooldowns
 * are. Normal attacks and SA charge levels have a list each, and the other types share
 * `single_skills`, with one slot per type. Place can leave null gaps in the lists and slots can be
 * empty, so code that walks through them has to test each element. The debug functions at the end
 * put skills into the same storage and then, except for DebugSetSkillAction, send the event that
 * performs them.
 */
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/states/ChargedSkillState.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/skill/AvoidSkill.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/battle/skill/NormalAttackSkill.h"
#include "game/battle/skill/PassiveSkill.h"

namespace solvane {

using skill::ActiveSkill;

// Null while the slot is empty, so callers have to test the result.
skill::GuardSkill* BattlePawnActionStateMachine::guard_skill() const {
    return static_cast<skill::GuardSkill*>(Slot(SkillType::Guard).Get());
}

skill::AvoidSkill* BattlePawnActionStateMachine::avoid_skill() const {
    return static_cast<skill::AvoidSkill*>(Slot(SkillType::Escape).Get());
}

skill::AngerSkill* BattlePawnActionStateMachine::anger_skill() const {
    return static_cast<skill::AngerSkill*>(Slot(SkillType::Anger).Get());
}

// Puts a skill into the slot for its type. `CreateActiveSkill` chooses the skill's class by the same type, so
// the casts in `guard_skill`, `avoid_skill` and `anger_skill` are safe.
void BattlePawnActionStateMachine::Place(Own<ActiveSkill> in_skill) {
    const GameSkillParameter& parameter = in_skill->skill_parameter();
    const auto type = SkillType(parameter.skill_master_data->skill_type);
    if (type == SkillType::Normal || type == SkillType::SA) {
        auto& list = type == SkillType::Normal ? normal_attack_skill_list : sa_attack_skill_list;
        // Skills can arrive in any order. If index 2 comes first, the list grows to three
        // elements, and 0 and 1 stay null until their skills arrive.
        const size_t place = size_t(parameter.index);
        if (list.size() <= place) list.resize(place + 1);
        list[place] = std::move(in_skill);
    } else if (size_t(type) < single_skills.size()) {
        // Replaces the skill that was in the slot. A type beyond the end of the array has no slot,
        // and its skill is destroyed when this call ends.
        single_skills[size_t(type)] = std::move(in_skill);
    }
}

// Unlike Place, ignores the index of normal and SA skills and adds them at the end, so their order
// is the order of the calls.
void BattlePawnActionStateMachine::Append(Own<ActiveSkill> in_skill) {
    const auto type = SkillType(in_skill->skill_parameter().skill_master_data->skill_type);
    if (type == SkillType::Normal)
        normal_attack_skill_list.push_back(std::move(in_skill));
    else if (type == SkillType::SA)
        sa_attack_skill_list.push_back(std::move(in_skill));
    else
        Place(std::move(in_skill));
}

void BattlePawnActionStateMachine::SetActiveSkill(ActiveSkills in_skill_list) {
    // Without this, the new skills would be added behind the old ones. It also clears `ability`,
    // so SetAbility has to be called after SetActiveSkill, not before.
    SkillDelete();
    for (auto& skill : in_skill_list)
        Append(std::move(skill));
}

void BattlePawnActionStateMachine::SkillDelete() {
    normal_attack_skill_list.clear();
    sa_attack_skill_list.clear();
    ability = nullptr;
    // Each HP gauge of a boss has skills of its own, so remove the old skills. Keep only the taunt (Goad),
    // which belongs to the character.
    for (size_t type = 0; type < single_skills.size(); ++type)
        if (SkillType(type) != SkillType::Goad) single_skills[type] = nullptr;
}

std::vector<Ref<ActiveSkill>> BattlePawnActionStateMachine::Skills() const {
    std::vector<Ref<ActiveSkill>> all;
    const auto add = [&all](auto& skills) {
        // Leaves out empty slots and gaps, so callers can use each element without a test.
        for (auto& skill : skills)
            if (skill) all.push_back(skill);
    };
    add(single_skills);
    add(normal_attack_skill_list);
    add(sa_attack_skill_list);
    return all;
}

// Availability

bool BattlePawnActionStateMachine::IsGrappleSkillAvailable() const {
    return grapple_attack_skill() && grapple_attack_skill()->IsAvailable();
}

bool BattlePawnActionStateMachine::IsGuardSkillAvailable() const {
    return guard_skill() && guard_skill()->IsAvailable();
}

bool BattlePawnActionStateMachine::IsAvoidSkillAvailable() const {
    return avoid_skill() && avoid_skill()->IsAvailable();
}

bool BattlePawnActionStateMachine::IsSASkillAvailable() const {
    // A charge can end at different levels, so every level that exists must be available; gaps
    // don't count. The test for an empty list is needed because `all_of` is true for one.
    return !sa_attack_skill_list.empty() && std::ranges::all_of(sa_attack_skill_list, [](auto& level) {
        return !level || level->IsAvailable();
    });
}

bool BattlePawnActionStateMachine::IsNormalPossible() const {
    return !current_normal_attack_skill || current_normal_attack_skill->IsReceptionCommand();
}

bool BattlePawnActionStateMachine::IsCurrentSkillReceptionCommand() const {
    // A running normal attack decides alone, even if `current_skill` is set too. With neither of
    // them, commands are accepted.
    if (current_normal_attack_skill) return current_normal_attack_skill->IsReceptionCommand();
    return !current_skill || current_skill->IsReceptionCommand();
}

bool BattlePawnActionStateMachine::IsSkillUnfinished() const {
    // While a skill is being charged, `current_skill` is still null.
    return current_skill ? current_skill->HasStrikesLeft() : IsCurrentState<PawnSASkillActionState>();
}

// Cooldowns

float BattlePawnActionStateMachine::GetSkillCoolTimeRatio(SkillType in_skill_type) const {
    const ActiveSkill* skill = nullptr;
    switch (in_skill_type) {
    case SkillType::SA:
        // The cast turns a negative index into a huge number, so this one comparison rejects both
        // ends of the range.
        if (size_t(cool_time_sa_skill_index) < sa_attack_skill_list.size())
            skill = sa_attack_skill_list[size_t(cool_time_sa_skill_index)].Get();
        break;
    case SkillType::Grapple:
    case SkillType::Trample:
    case SkillType::Special:
    case SkillType::Guard:
        skill = Slot(in_skill_type).Get();
        break;
    default:
        break;
    }
    // An empty slot, or a type that the switch doesn't handle, such as Normal or Escape, gives 1.
    return skill ? std::clamp(skill->GetCoolTimeRatio(), 0.0f, 1.0f) : 1;
}

void BattlePawnActionStateMachine::SkillCoolTimeGain(float in_param) {
    // Applies to the grapple skill and the SA levels only. Each SA level gets the same change,
    // because IsSASkillAvailable asks all of them.
    if (auto* grapple = grapple_attack_skill()) grapple->CoolTimeGain(in_param);
    for (auto& level : sa_attack_skill_list)
        if (level) level->CoolTimeGain(in_param);
}

void BattlePawnActionStateMachine::SkillCoolTimeFall(float in_param) {
    if (auto* grapple = grapple_attack_skill()) grapple->CoolTimeFall(in_param);
    for (auto& level : sa_attack_skill_list)
        if (level) level->CoolTimeFall(in_param);
}

void BattlePawnActionStateMachine::StopSkillEffct() {
    battle_compoment->StopAllPartice();
    for (auto& skill : Skills()) {
        const auto type = SkillType(skill->skill_parameter().skill_master_data->skill_type);
        // Skills of these three types are not told to stop, so effects that they run themselves go
        // on.
        if (type != SkillType::Goad && type != SkillType::HPGaugeChange && type != SkillType::Anger)
            skill->StopEffect();
    }
}

// Performing skills for debugging

static ActionStateEventId EventOf(SkillType type) {
    using enum ActionStateEventId;
    // Indexed by the number of the SkillType, so the order must match that enum: a type with the
    // value 5 sends Guard. Values past the end give None.
    static constexpr ActionStateEventId events[] = {
        None,       SASkill, GrappleSkill, Trample, SpecialSkill, Guard,         Attack,
        TeamAttack, Avoid,   Gord,         None,    None,         CharaChangeIn, CharaChangeOut};
    return size_t(type) < std::size(events) ? events[size_t(type)] : None;
}

void BattlePawnActionStateMachine::DebugSkillAction(Own<ActiveSkill> in_skill) {
    const auto type = SkillType(in_skill->skill_parameter().skill_master_data->skill_type);
    // Append adds to the end of these lists, so they are emptied first to make the new skill the
    // only one. Other types need no such step, because Place overwrites their slot.
    if (type == SkillType::SA) sa_attack_skill_list.clear();
    if (type == SkillType::Normal) normal_attack_skill_list.clear();
    if (type == SkillType::HPGaugeChange) {
        // Only bosses have a state for skills of this type, so perform the skill as if it were a taunt.
        single_skills[size_t(SkillType::Goad)] = std::move(in_skill);
        battle_controller->SendEvent(ActionStateEventId::Gord);
        return;
    }
    Append(std::move(in_skill));
    // Anger is handled here and doesn't go through the table in EventOf.
    battle_controller->SendEvent(type == SkillType::Anger ? ActionStateEventId::Anger : EventOf(type));
}

void BattlePawnActionStateMachine::DebugSkillAction(SkillType in_skill_type) {
    // Set before the event is sent, so that code reacting to the event already finds it set.
    if (in_skill_type == SkillType::Normal) normal_attack = true;
    battle_controller->SendEvent(EventOf(in_skill_type));
}

void BattlePawnActionStateMachine::DebugSetSkillAction(ActiveSkills in_skill_list) {
    // Empties only the two lists, unlike SetActiveSkill. Single slots keep their skill unless the
    // new list has one of the same type, and `ability` stays.
    normal_attack_skill_list.clear();
    sa_attack_skill_list.clear();
    for (auto& skill : in_skill_list) {
        const auto type = SkillType(skill->skill_parameter().skill_master_data->skill_type);
        if (type != SkillType::HPGaugeChange && type != SkillType::Anger) Append(std::move(skill));
    }
}

}
