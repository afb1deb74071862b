#pragma once

#include "game/battle/ui/DamageNumberType.h"

namespace solvane {

class BattleParameter;
struct GameSkillParameter;
enum class Compatibility;

namespace skill::SkillUtility {

struct HitDamage {
    int damage = 0;
    DamageNumberType number{};
};

// The damage of a skill to the target's HP. A guarded hit does no damage, except in a grapple.
HitDamage GetDamage(const BattleParameter& in_owner, const BattleParameter& in_target,
                    const GameSkillParameter& in_skill);
// The damage that a guard-breaking hit does to the guard gauge; nullopt if the target doesn't guard.
std::optional<int> GetGuardBreakDamage(const BattleParameter& in_owner, const BattleParameter& in_target,
                                       const GameSkillParameter& in_skill);
// Limits the damage of one hit. A negative `in_override_max_damage` selects the usual maximum.
int ClampDamge(int in_base_damage, int in_override_max_damage, bool in_guard, bool in_guard_break);

Compatibility GetCompatibility(const BattleParameter& in_owner, const BattleParameter& in_target);
float GetCompatibilityValue(Compatibility in_compatibility);
DamageNumberType GetDamageNumberType(Compatibility in_compatibility);
// Decides at random whether a hit is critical; `in_ratio` is the chance in percent.
bool IsCritical(float in_ratio);
// The charge level after a button was held for `in_hold_time`: 1 for a short press, `in_max_step` after
// `in_max_hold_time`, and even more after a longer time.
int GetHoldStep(float in_hold_time, float in_max_hold_time, int in_max_step);
// Returns a random index. Indexes with a higher weight are more likely. -1 if there are no weights.
int Lottery(const std::vector<int>& in_weights);

}
}
