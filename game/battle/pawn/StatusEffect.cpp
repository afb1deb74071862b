/*
 * Builds status effects from a master row or from plain values, and decides when an effect has to
 * end. Both public constructors first run the private one, which stores the row and looks up the
 * traits of the effect's type, and then set what depends on their own input. After that, Update is
 * called in every frame and only sets `remove_flag`; it deletes nothing. It does nothing until
 * `owner` is set, and OccurCheck relies on that. The side stored by SetDirectionCheckType matters
 * for more than display, because the group conditions in OccurCheck are tested against it.
 */
#include "game/battle/pawn/StatusEffect.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/OccurCondition.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/ReferenceStatusType.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"

namespace solvane {

using skill::SkillEffectCondition;
using skill::SkillEffectOccurType;
using skill::SkillTarget;

// Makes a master row for an effect that is in no master table, because other code reads the master row of
// every effect.
static MasterRow<SkillEffectMasterDataBase> MakeRow(const StatusEffect::Values& values) {
    SkillEffectMasterDataBase row;
    row.id = values.id;
    row.statusEffectId = int(values.type);
    row.effectValue = values.effect_value;
    row.target = int(values.target);
    // Ratios are stored multiplied by PERCENTAGE, so 10000 stands for 1: the effect is certain.
    row.probability = 10000;
    row.condition = int(values.condition);
    row.timing = int(values.timing);
    row.occurType = int(values.occur_type.value_or(values.time_limit ? SkillEffectOccurType::Time
                                                                     : SkillEffectOccurType::Matching));
    row.cancelable = values.cancelable;
    return MasterRow<SkillEffectMasterDataBase>(row);
}

// `cancelable` is read from `row` before `row` is moved into `master_data`. This works because
// members are initialized in the order of their declaration, and `cancelable` is declared first.
// Keep that order in the header.
StatusEffect::StatusEffect(StatusEffectType type, MasterRow<SkillEffectMasterDataBase> row, int in_level,
                           BaseType in_base_type)
    : status_effect_type(type), cancelable(row->cancelable != 0), level(in_level),
      master_data(std::move(row)), base_type(in_base_type) {
    auto master = MasterDataAccessor::instance();
    if (auto kind = master->GetStatusEffectMaster(int(type))) {
        fixed_effect = kind->fixed_effect != 0;
        direction_level = kind->directionLevel;
    }
    if (type != StatusEffectType::ReferenceGain && type != StatusEffectType::ReferenceFall) return;
    // If the row is missing, the result is None and not an empty optional. IsInfluence treats an
    // empty optional as a match for every value, so the effect would otherwise change all of them.
    auto reference = master->GetReferenceEffectMaster(master_data->effectValue);
    influence_status =
        reference ? ReferenceStatusType(reference->referenceEffectId) : ReferenceStatusType::None;
}

StatusEffect::StatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data, int in_level,
                           BaseType in_base_type)
    : StatusEffect(StatusEffectType(in_master_data->statusEffectId), in_master_data, in_level, in_base_type) {
    const SkillEffectMasterDataBase& row = *master_data;
    // For a skill (base type 1) with skillId 12 and row id 3, this gives "1_12_3". Two rows of the
    // same skill therefore count as different sources.
    skill_guid = fmt::format("{}_{}_{}", int(base_type), row.skillId, row.id);
    // The row has the time in tenths of a second. Fractions of a second are dropped.
    time = float(SystemUtility::CalcLevelRatio(level, GameDefine::SKILL_MAX_LEVEL, row.minOccurTime,
                                               row.maxOccurTime) /
                 10);
    param = float(EffectValue()) / PERCENTAGE;
    is_battle_only = row.occurType == int(SkillEffectOccurType::Battle);
    // An effect of the kind Battle has a time limit only if its time is at least one whole second.
    // A computed time of 9 tenths becomes 0, so such an effect lasts until the battle ends. An
    // effect of the kind Time with the same value runs out in its first Update.
    time_limit = is_battle_only ? time > 0 : row.occurType == int(SkillEffectOccurType::Time);
    if (row.directType >= 1) direct_type = row.directType;
    SetOccurCheckType();
}

// The condition in `in_values` goes only into the master row. SetOccurCheckType isn't called here,
// so `occur_check_type` stays Always, and OccurCheck can end the effect only together with the
// battle.
StatusEffect::StatusEffect(const Values& in_values)
    : StatusEffect(in_values.type, MakeRow(in_values), in_values.level, in_values.base_type) {
    param = in_values.param;
    fixed_effect = in_values.fixed_effect.value_or(fixed_effect);
    time = float(in_values.time);
    time_limit = in_values.time_limit;
    is_battle_only = in_values.occur_type == SkillEffectOccurType::Battle;
    // Without an instance id the guid stays empty. IsSkillGuidIdentical never matches an empty
    // guid, so such effects are never taken for duplicates of each other.
    if (in_values.instance_id)
        skill_guid = fmt::format("{}_{}_{}", int(base_type), *in_values.instance_id, in_values.id);
}

int StatusEffect::EffectValue() const {
    return SystemUtility::CalcLevelRatio(level, GameDefine::SKILL_MAX_LEVEL, master_data->minEffectValue,
                                         master_data->maxEffectValue);
}

// Sets the condition that must stay true for the effect to last. If the master row's `target` selects
// characters by their HP, the character's HP must continue to match. Otherwise the columns `condition` and
// `condition_value` contain the condition.
void StatusEffect::SetOccurCheckType() {
    // OccurCheck divides this by PERCENTAGE, which gives 0.5, half of the HP. HPLowest doesn't use
    // the threshold.
    constexpr int half = 5000;
    occur_check_value = half;
    switch (SkillTarget(master_data->target)) {
    case SkillTarget::AllyHPLowest:
        occur_check_type = SkillEffectCondition::HPLowest;
        break;
    case SkillTarget::AllyHPHalfUnder:
        occur_check_type = SkillEffectCondition::OwnerHPThresholdOrLess;
        break;
    case SkillTarget::AllyHPHalfUp:
        occur_check_type = SkillEffectCondition::OwnerHPThresholdOrMore;
        break;
    default:
        occur_check_type = SkillEffectCondition(master_data->condition);
        occur_check_value = master_data->condition_value;
        // The master rows of skills have this threshold in ten-thousandths, but OccurCheck needs millionths.
        if (base_type == Skill && occur_check_type == SkillEffectCondition::AllyHPThresholdOrLess)
            occur_check_value *= 100;
    }
}

bool StatusEffect::IsInfluence(ReferenceStatusType in_type) const {
    return !influence_status || *influence_status == in_type;
}

void StatusEffect::SetDirectionCheckType(ObjectGroup in_group, EnemyType in_enemy_type) {
    object_group = in_group;
    enemy_type = in_enemy_type;
}

int StatusEffect::GetBuffBuffDirectionLevel(ObjectGroup in_group, EnemyType in_enemy_type) const {
    return object_group == in_group ? GetBuffBuffDirectionLevel(in_enemy_type) : 0;
}

int StatusEffect::GetBuffBuffDirectionLevel(EnemyType in_enemy_type) const {
    return enemy_type == in_enemy_type ? direction_level : 0;
}

int StatusEffect::GetBuffBuffDirectionLevel(ObjectGroup in_group) const {
    return object_group == in_group ? direction_level : 0;
}

// This version doesn't count `time` down; it only compares it with 0. An effect that ends through
// death or time goes through RunOut, which also sets `has_run_out`. One that ends through
// OccurCheck sets `remove_flag` alone.
void StatusEffect::Update(float) {
    if (remove_flag || !owner) return;
    const BattleParameter& parameter = *owner->GetBattleParameter();
    if ((parameter.IsDead() && !parameter.IsRevival()) || (time_limit && time <= 0)) return RunOut();
    // Only the client that controls the character checks whether a replicated effect must end: other clients
    // may not have the character's latest state yet.
    remove_flag = (!IsReplicated() || owner->GetController()->HasAuthority()) && OccurCheck();
}

// Whether the effect must end because the battle is over, or because the effect's condition no longer holds.
bool StatusEffect::OccurCheck() const {
    if (is_battle_only && !owner->IsBattle()) return true;
    const BattleParameter& parameter = *owner->GetBattleParameter();
    // With a threshold of 5000 the bound is 0.5. Both comparisons below are strict, so at exactly
    // half HP neither kind of effect ends.
    const float bound = float(occur_check_value) / PERCENTAGE;
    using GuardStatus = BattleParameter::GuardStatusType;
    switch (occur_check_type) {
    case SkillEffectCondition::OwnerHPThresholdOrLess:
        return parameter.GetHpRatioBuffContainValue() > bound;
    case SkillEffectCondition::OwnerHPThresholdOrMore:
        return parameter.GetHpRatioBuffContainValue() < bound;
    case SkillEffectCondition::BattleEnemyThresholdOrMore:
    case SkillEffectCondition::BattleEnemyThresholdOrLess:
        // The enemies are those of the side that gave the effect, not necessarily those of the
        // owner's side.
        return !skill::SkillUtility::IsGroupSkillEffectCondition(
            occur_check_type, owner, Battle::BattleUtility::GetEnemyObjectGroupType(object_group),
            occur_check_value);
    case SkillEffectCondition::AllyHPThresholdOrLess:
    case SkillEffectCondition::AllyStyleType:
    case SkillEffectCondition::AllyNotStyleType:
        return !skill::SkillUtility::IsGroupSkillEffectCondition(occur_check_type, owner, object_group,
                                                                 occur_check_value);
    case SkillEffectCondition::HPLowest:
    case SkillEffectCondition::Anger:
        return parameter.occur_condition().GetData(occur_check_type) < 1;
    case SkillEffectCondition::GuardBreak:
        // The effect lasts through both Break and Reset, and ends once the guard has any other
        // status.
        return parameter.guard_status_type != GuardStatus::Break &&
               parameter.guard_status_type != GuardStatus::Reset;
    default:
        return false;
    }
}

}
