#pragma once

#include "game/data/SkillEffectKinds.h"

namespace solvane {

// Records what has happened to a character, for effects that depend on such events. Skills and abilities have
// separate records, because the records are reset at different times.
class OccurCondition {
public:
    using Kind = skill::SkillEffectCondition;

    OccurCondition();

    // Stores an event. The numbers of defeated enemies are added up; for all other kinds, the new value
    // replaces the previous value.
    void SetData(Kind in_kind, int in_value);
    int GetData(Kind in_kind) const { return skill_record.Get(in_kind); }
    int GetDataForAbility(Kind in_kind) const { return ability_record.Get(in_kind); }
    // Resets the condition `in_kind` for skills, but not for abilities.
    void ResetData(Kind in_kind);
    // These functions reset all conditions except `Always`, `Anger` and `NoDead`, which describe a current
    // state and not an event.
    void ResetData() { skill_record.Reset(); }
    void ResetDataForAbility() { ability_record.Reset(); }
    static bool IsNotRestCondition(Kind in_kind);

    void SetHitEnemyHPRatio(float in_ratio);
    bool IsHitEnemyHPRatioOrMore(float in_ratio) const { return skill_record.HasHitAtLeast(in_ratio); }
    bool IsHitEnemyHPRatioOrLess(float in_ratio) const { return skill_record.HasHitAtMost(in_ratio); }
    bool IsHitEnemyHPRatioOrMoreForAbility(float in_ratio) const {
        return ability_record.HasHitAtLeast(in_ratio);
    }
    bool IsHitEnemyHPRatioOrLessForAbility(float in_ratio) const {
        return ability_record.HasHitAtMost(in_ratio);
    }

private:
    struct Record {
        int Get(Kind kind) const;
        void Reset();
        bool HasHitAtLeast(float ratio) const;
        bool HasHitAtMost(float ratio) const;

        std::map<Kind, int> counts;
        // The HP ratios of enemies when they were hit.
        std::vector<float> hit_enemy_hp_ratio;
    };

    Record skill_record, ability_record;
};

}
