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

// The common part of active skills and passive abilities.
struct GameSkillParameterBase {
    using Effects = MasterRows<SkillEffectMasterData>;

    int skill_id = 0;
    int level = 1;
    // The skill's effects at `level`. After SetLevel, call UpdateSkill to update these effects.
    Effects skill_effect_master_data;

    void SetLevel(int in_level) { level = in_level; }
    Effects GetSkillEffectList(skill::SkillTarget in_target) const;
    Effects GetSkillEffectList(skill::SkillEffectTiming in_timing) const;
    Effects GetSkillEffectList(skill::SkillEffectCondition in_condition) const;
    Effects GetSkillEffectList(skill::SkillEffectOccurType in_occur_type) const;
    Effects GetSkillEffectList(skill::SkillEffectOccurType in_occur_type,
                               skill::SkillEffectTiming in_timing) const;
    Effects GetSkillEffectList(skill::SkillTarget in_target, skill::SkillEffectTiming in_timing) const;
    // Returns the effects for this target by their timing. Every timing has an entry, even if it has no
    // effects.
    std::map<skill::SkillEffectTiming, Effects>
    CreateStatusEffectTriggerDic(skill::SkillTarget in_target) const;
    bool IsSkillEffectType(StatusEffectType in_type) const;
    bool IsSkillTargetEffect(skill::SkillTarget in_target) const;
    bool IsSkillTargetEffect(const std::vector<skill::SkillTarget>& in_targets) const;
};

// A character's active skill. A skill without a master row has no effects.
struct GameSkillParameter : GameSkillParameterBase {
    GameSkillParameter() = default;
    explicit GameSkillParameter(int in_skill_id, int in_level = 1);
    GameSkillParameter(int in_skill_id, int in_level, MasterRow<SkillMasterData> in_skill_master_data);

    int effect_value = 0;
    int index = 0;
    MasterRow<SkillMasterData> skill_master_data;
    // The attack value for a team attack. It replaces the character's own attack value.
    float team_attack_value = 0;

    // Replaces the skill. Call UpdateSkill afterwards to update its effects.
    void SetSkillParameter(int in_skill_id);
    void UpdateSkill();
    float GetCastTime() const;
    float GetCoolTime() const;
};

}
