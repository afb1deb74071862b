/*
 * Runs the guard on a gauge kept in the owner's BattleParameter, so other code can drain it too.
 * Update drains it while the skill runs, and CoolTimeUpdate refills it once the guard is down.
 * is_reset_heal, set through SetGaardGaugeHealAction, picks the refill rate and blocks the guard
 * until the gauge is full.
 */
#include "game/battle/skill/GuardSkill.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"

namespace solvane::skill {

BattleParameter& GuardSkill::parameter() const {
    return *owner_state_machine->battle_compoment->GetBattleParameter();
}

void GuardSkill::Init(PawnObject& in_owner, GameSkillParameter in_skill_parameter, SkillScripts in_scripts) {
    ActiveSkill::Init(in_owner, std::move(in_skill_parameter), std::move(in_scripts));
    parameter().current_guard_gauge = parameter().GetMaxGuardGaugeBuffContainValue();
}

void GuardSkill::Update(float in_delta_time) {
    ActiveSkill::Update(in_delta_time);
    float& gauge = parameter().current_guard_gauge;
    // The last step can take the gauge slightly below 0; the clamp in CoolTimeUpdate lifts it
    // again.
    if (gauge > 0) gauge -= parameter().GetGuardGaugeCostBuffContainValue() * in_delta_time;
}

float GuardSkill::GetCoolTimeRatio() const {
    const float max = parameter().GetMaxGuardGaugeBuffContainValue();
    // Without a gauge the ratio is 0, which makes IsAvailable false and avoids a division by zero.
    return max <= 0 ? 0 : parameter().current_guard_gauge / max;
}

void GuardSkill::CoolTimeUpdate(float in_delta_time) {
    const float max = parameter().GetMaxGuardGaugeBuffContainValue();
    float& gauge = parameter().current_guard_gauge;
    // Tested before the refill, so the block ends in the call after the one that fills the gauge.
    if (gauge >= max) return ClearGaardGaugeHealAction();
    if (parameter().is_guard) return;
    const float heal = is_reset_heal ? parameter().GetGuardResetHealBuffContainValue()
                                     : parameter().GetGuardReleaseHealBuffContainValue();
    gauge = std::clamp(gauge + heal * in_delta_time, 0.0f, max);
}

void GuardSkill::SetGaardGaugeHealAction(bool is_reset) { is_reset_heal = is_reset; }

void GuardSkill::ClearGaardGaugeHealAction() {
    is_reset_heal = false;
    // A raised guard keeps its status, even with a full gauge.
    if (!parameter().is_guard) parameter().guard_status_type = BattleParameter::GuardStatusType::None;
}

void GuardSkill::AddGuardBreakStatusEffect() {
    GiveEffects(skill_parameter().GetSkillEffectList(SkillEffectCondition::GuardBreak), nullptr);
}

}
