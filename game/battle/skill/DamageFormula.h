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

// What a skill does to somebody's HP. A guarded hit does nothing, except to those who are held.
HitDamage GetDamage(const BattleParameter& in_owner, const BattleParameter& in_target,
                    const GameSkillParameter& in_skill);
// What a hit that breaks the guard does to its gauge; none when there is no guard to break.
std::optional<int> GetGuardBreakDamage(const BattleParameter& in_owner, const BattleParameter& in_target,
                                       const GameSkillParameter& in_skill);
// In the bounds of what one hit can do. A negative maximum stands for the usual one.
int ClampDamge(int in_base_damage, int in_override_max_damage, bool in_guard, bool in_guard_break);

Compatibility GetCompatibility(const BattleParameter& in_owner, const BattleParameter& in_target);
float GetCompatibilityValue(Compatibility in_compatibility);
DamageNumberType GetDamageNumberType(Compatibility in_compatibility);
// By a chance in percent.
bool IsCritical(float in_ratio);
// From 1 for a short press up to `in_max_step`.
int GetHoldStep(float in_hold_time, float in_max_hold_time, int in_max_step);
// An index, by weights; -1 when there are none.
int Lottery(const std::vector<int>& in_weights);

}
}
