#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

enum class StatusEffectType : int;
struct SkillEffectMasterData;
struct SkillMasterData;
namespace skill {
enum class SkillEffectCondition : int;
enum class SkillEffectOccurType : int;
enum class SkillEffectTiming : int;
enum class SkillTarget : int;
}

// What a skill and an ability at their levels have in common.
struct GameSkillParameterBase {
    using Effects = MasterRows<SkillEffectMasterData>;

    int skill_id = 0;
    int level = 1;
    // Those that apply at the level, as of the last UpdateSkill.
    Effects skill_effect_master_data;

    void SetLevel(int in_level) { level = in_level; }
    Effects GetSkillEffectList(skill::SkillTarget in_target) const;
    Effects GetSkillEffectList(skill::SkillEffectTiming in_timing) const;
    Effects GetSkillEffectList(skill::SkillEffectCondition in_condition) const;
    Effects GetSkillEffectList(skill::SkillEffectOccurType in_occur_type) const;
    Effects GetSkillEffectList(skill::SkillEffectOccurType in_occur_type,
                               skill::SkillEffectTiming in_timing) const;
    Effects GetSkillEffectList(skill::SkillTarget in_target, skill::SkillEffectTiming in_timing) const;
    // For every timing, also those without effects.
    std::map<skill::SkillEffectTiming, Effects>
    CreateStatusEffectTriggerDic(skill::SkillTarget in_target) const;
    bool IsSkillEffectType(StatusEffectType in_type) const;
    bool IsSkillTargetEffect(skill::SkillTarget in_target) const;
    bool IsSkillTargetEffect(const std::vector<skill::SkillTarget>& in_targets) const;
};

// A character's active skill. One without a master row has no effects.
struct GameSkillParameter : GameSkillParameterBase {
    GameSkillParameter() = default;
    explicit GameSkillParameter(int in_skill_id, int in_level = 1);
    GameSkillParameter(int in_skill_id, int in_level, MasterRow<SkillMasterData> in_skill_master_data);

    int effect_value = 0;
    int index = 0;
    MasterRow<SkillMasterData> skill_master_data;
    // What a team attack hits with, in place of the character's own attack.
    float team_attack_value = 0;

    // Another skill; its effects come with UpdateSkill.
    void SetSkillParameter(int in_skill_id);
    void UpdateSkill();
    float GetCastTime() const;
    float GetCoolTime() const;
};

}
