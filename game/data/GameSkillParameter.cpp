/*
 * Loads the effects of a skill and filters them by target, timing, condition or kind of
 * occurrence. UpdateSkill fills `skill_effect_master_data` from the master tables, and the queries
 * then work on that list alone. After a change of skill or level, they therefore give the old
 * effects until UpdateSkill has run.
 */
#include "game/data/GameSkillParameter.h"

#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SkillEffectKinds.h"
#include "game/data/StatusEffectType.h"

namespace solvane {

using namespace skill;
using Effect = SkillEffectMasterData;
using Effects = GameSkillParameterBase::Effects;

// Takes the list by value and removes what fails the condition, so the skill's own list stays
// complete. Filters on two properties apply this twice.
template <class Condition> static Effects Those(Effects effects, const Condition& condition) {
    effects.EraseIf([&](const Effect& effect) { return !condition(effect); });
    return effects;
}

Effects GameSkillParameterBase::GetSkillEffectList(SkillTarget in_target) const {
    return Those(skill_effect_master_data,
                 [=](const Effect& effect) { return effect.target == int(in_target); });
}

Effects GameSkillParameterBase::GetSkillEffectList(SkillEffectTiming in_timing) const {
    return Those(skill_effect_master_data,
                 [=](const Effect& effect) { return effect.timing == int(in_timing); });
}

Effects GameSkillParameterBase::GetSkillEffectList(SkillEffectCondition in_condition) const {
    return Those(skill_effect_master_data,
                 [=](const Effect& effect) { return effect.condition == int(in_condition); });
}

Effects GameSkillParameterBase::GetSkillEffectList(SkillEffectOccurType in_occur_type) const {
    return Those(skill_effect_master_data,
                 [=](const Effect& effect) { return effect.occurType == int(in_occur_type); });
}

Effects GameSkillParameterBase::GetSkillEffectList(SkillEffectOccurType in_occur_type,
                                                   SkillEffectTiming in_timing) const {
    return Those(GetSkillEffectList(in_occur_type),
                 [=](const Effect& effect) { return effect.timing == int(in_timing); });
}

Effects GameSkillParameterBase::GetSkillEffectList(SkillTarget in_target, SkillEffectTiming in_timing) const {
    return Those(GetSkillEffectList(in_target),
                 [=](const Effect& effect) { return effect.timing == int(in_timing); });
}

std::map<SkillEffectTiming, Effects>
GameSkillParameterBase::CreateStatusEffectTriggerDic(SkillTarget in_target) const {
    std::map<SkillEffectTiming, Effects> triggers;
    // Walks the integer values from None to OwnerDead. A timing numbered beyond OwnerDead would
    // get no entry unless this limit is raised.
    for (int timing = int(SkillEffectTiming::None); timing <= int(SkillEffectTiming::OwnerDead); ++timing)
        triggers[SkillEffectTiming(timing)] = GetSkillEffectList(in_target, SkillEffectTiming(timing));
    return triggers;
}

bool GameSkillParameterBase::IsSkillEffectType(StatusEffectType in_type) const {
    return std::ranges::any_of(skill_effect_master_data,
                               [=](const auto& effect) { return effect->statusEffectId == int(in_type); });
}

bool GameSkillParameterBase::IsSkillTargetEffect(SkillTarget in_target) const {
    return !GetSkillEffectList(in_target).empty();
}

// True if at least one of the targets has an effect; an empty list of targets gives false.
bool GameSkillParameterBase::IsSkillTargetEffect(const std::vector<SkillTarget>& in_targets) const {
    return std::ranges::any_of(in_targets,
                               [this](SkillTarget target) { return IsSkillTargetEffect(target); });
}

GameSkillParameter::GameSkillParameter(int in_skill_id, int in_level)
    : GameSkillParameter(in_skill_id, in_level, MasterDataAccessor::instance()->GetSkillMaster(in_skill_id)) {
}

GameSkillParameter::GameSkillParameter(int in_skill_id, int in_level,
                                       MasterRow<SkillMasterData> in_skill_master_data)
    : GameSkillParameterBase{.skill_id = in_skill_id, .level = in_level},
      skill_master_data(std::move(in_skill_master_data)) {
    // Needs `skill_id` and `level`, which the base initialiser has set by now.
    UpdateSkill();
}

// Keeps `level` and the other fields, whereas the function of the same name in GameAbilityParmeter
// rebuilds the whole object at level 1.
void GameSkillParameter::SetSkillParameter(int in_skill_id) {
    skill_id = in_skill_id;
    skill_master_data = MasterDataAccessor::instance()->GetSkillMaster(in_skill_id);
}

void GameSkillParameter::UpdateSkill() {
    // Keeps the effects unlocked at or below the current level: of effects with unLockChargeLv 1,
    // 2 and 3, level 2 keeps the first two. The full list is read again each time, because
    // filtering the present one could not bring back effects after the level rises.
    skill_effect_master_data = Those(MasterDataAccessor::instance()->GetSkillEffectMasterData(skill_id),
                                     [this](const Effect& effect) { return effect.unLockChargeLv <= level; });
}

// Both times are read straight from the master row, so call these only on a skill that has one; a
// default-constructed skill has not been given any.
float GameSkillParameter::GetCastTime() const { return skill_master_data->cast_time; }
float GameSkillParameter::GetCoolTime() const { return skill_master_data->cool_time; }

}
