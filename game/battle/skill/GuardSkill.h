#pragma once

#include "game/battle/skill/ActiveSkill.h"

namespace solvane::skill {

// A guard with a gauge, which is drained by guarding, by dodging and by guard-breaking hits. The gauge
// refills while the guard is lowered, also after a status effect has enlarged the gauge. After the gauge has
// run out, it must be full before the guard can be used again.
class GuardSkill final : public ActiveSkill {
public:
    // The sound of a hit on the guard.
    int guard_hit_se_id = 0;

    void Init(PawnObject& in_owner, GameSkillParameter in_skill_parameter, SkillScripts in_scripts) override;
    void Update(float in_delta_time) override;
    bool IsAvailable() const override { return GetCoolTimeRatio() > 0 && !is_reset_heal; }
    // Returns how full the guard gauge is, from 0 to 1. A guard has this gauge in place of a cooldown.
    float GetCoolTimeRatio() const override;
    void CoolTimeUpdate(float in_delta_time) override;

    // Called when the guard ends. `is_reset` tells whether the gauge has run out.
    void SetGaardGaugeHealAction(bool is_reset);
    void ClearGaardGaugeHealAction();
    void AddGuardBreakStatusEffect();

private:
    BattleParameter& parameter() const;

    bool is_reset_heal = false;
};

}
