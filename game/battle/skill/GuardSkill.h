#pragma once

#include "game/battle/skill/ActiveSkill.h"

namespace solvane::skill {

// Runs on a gauge: holding the guard drains it, and so do hits. It refills when the guard is lowered; one
// that ran out has to fill up before it can be used again.
class GuardSkill final : public ActiveSkill {
public:
    // Of a hit on the guard.
    int guard_hit_se_id = 0;

    void Init(PawnObject& in_owner, GameSkillParameter in_skill_parameter, SkillScripts in_scripts) override;
    void Update(float in_delta_time) override;
    bool IsAvailable() const override { return GetCoolTimeRatio() > 0 && !is_reset_heal; }
    // How much of the gauge is left.
    float GetCoolTimeRatio() const override;
    void CoolTimeUpdate(float in_delta_time) override;

    // Lets the gauge refill; `is_reset` when it ran out.
    void SetGaardGaugeHealAction(bool is_reset);
    void ClearGaardGaugeHealAction();
    void AddGuardBreakStatusEffect();

private:
    BattleParameter& parameter() const;

    bool is_heal = false;
    bool is_reset_heal = false;
};

}
