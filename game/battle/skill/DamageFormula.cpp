/*
 * Works out what one hit does to its target from the attacker's, the target's and the skill's
 * parameters. GetDamage draws a random spread, looks up how the two styles match, and combines
 * gains, attack, defence and skill power before the critical and event factors.
 * GetGuardBreakDamage is a separate path for the guard gauge, and ClampDamge brings a raw number
 * into the permitted range. Nothing is stored between calls, so apart from the random draws the
 * results depend on the arguments.
 */
#include "game/battle/skill/DamageFormula.h"

#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameSkillParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"

namespace solvane::skill {

using SkillUtility::HitDamage;
using Number = DamageNumberType;

// Goes through int64_t because converting a float outside the range of int directly to int is
// undefined. Fractions go up, also below zero: 12.1 gives 13, and -0.5 gives 0.
static int RoundUp(float value) { return SaturatingCast<int>(int64_t(std::ceil(value))); }

static StyleType StyleOf(const BattleParameter& parameter) {
    return parameter.style_master_data ? StyleType(parameter.style_master_data->style_type) : StyleType::None;
}

// The types of status effects that raise the damage of this skill to this target.
static std::vector<StatusEffectType> GainsOf(SkillType skill, StyleType target, Compatibility compatibility) {
    using enum StatusEffectType;
    // For example, a grapple with advantage against an Attack target collects DamageGain,
    // AttackEnemyDamageGain, AdvantageDamageGain, SkillDamageGain and GrappleDamageUp. A target
    // without style data adds no style gain.
    std::vector gains = {DamageGain};
    switch (target) {
    case StyleType::Attack:
        gains.push_back(AttackEnemyDamageGain);
        break;
    case StyleType::Defense:
        gains.push_back(DefenseEnemyDamageGain);
        break;
    case StyleType::Support:
        gains.push_back(SupportEnemyDamageGain);
        break;
    default:
        break;
    }
    if (compatibility == Compatibility::Advantage) gains.push_back(AdvantageDamageGain);
    switch (skill) {
    case SkillType::Normal:
        gains.push_back(NormalSkillDamageGain);
        break;
    case SkillType::SA:
        gains.push_back(SkillDamageGain);
        break;
    case SkillType::Grapple:
        gains.insert(gains.end(), {SkillDamageGain, GrappleDamageUp});
        break;
    case SkillType::Special:
        gains.push_back(SPSkillDamageGain);
        break;
    default:
        break;
    }
    return gains;
}

HitDamage SkillUtility::GetDamage(const BattleParameter& in_owner, const BattleParameter& in_target,
                                  const GameSkillParameter& in_skill) {
    const auto type = SkillType(in_skill.skill_master_data->skill_type);
    const bool isNormal = type == SkillType::Normal;
    const bool isGuarded = type != SkillType::Grapple && in_target.is_guard;
    const float roll = float(
        Random::Range(GameDefine::DAMAGE_MAX_RANDOM_VALUE + 1, GameDefine::DAMAGE_MIN_RANDOM_VALUE + 1));
    const Compatibility compatibility = GetCompatibility(in_owner, in_target);
    const float gain =
        in_owner.GetDamageBuffContainValue(GainsOf(type, StyleOf(in_target), compatibility), {});
    const float loss =
        in_target.GetDamageBuffContainValue(std::array{StatusEffectType::DefenseDamageGain}, {});
    // A guarded hit gets ratio 0, so it can't be critical and shows the number type of the
    // compatibility instead.
    const float criticalRatio = isGuarded ? 0 : in_owner.GetCriticalRatioBuffContainValue();
    const bool isCritical = criticalRatio > 0 && IsCritical(criticalRatio * 100);
    const Number number = isCritical ? Number::Critical : GetDamageNumberType(compatibility);
    if (isGuarded) return {0, number};

    // A team attack brings its own attack value in place of the owner's, but the target's defence
    // still applies.
    const float attack =
        type == SkillType::TeamAttack ? in_skill.team_attack_value : in_owner.GetAttackBuffContainValue();
    const float defence = in_target.GetDefBuffContainValue() *
                          (GameDefine::BASE_DEF_PEN - in_owner.GetDefPenetrationBuffContainValue());
    const float skillPower =
        isNormal ? 0 : in_owner.GetSkillBuffContainValue() * (1 - in_target.GetResistSkillBuffContainValue());
    // Negative if the defence outweighs attack and skill power; the damage can then be negative
    // too, as no lower limit is applied here.
    const float core = attack - defence + skillPower;
    // The roll is a percentage. With core 400, advantage (1.25), gain 0.2, loss 0.1 and roll 95,
    // this is 0.95 * 1.1 * 500 = 522.5, so 523.
    int damage = RoundUp(roll / 100 * ((1 + gain - loss) * (GetCompatibilityValue(compatibility) * core)));
    // Works on the damage that is already rounded, so the order matters: 523 with a critical bonus
    // of 0.5 and no resistance gives 784.5, so 785. The event factor is then applied to that and
    // rounded up again.
    if (isCritical)
        damage = RoundUp(
            (in_owner.GetCriticalBuffContainValue() + 1 - in_target.GetResistCriticalBuffContainValue()) *
            float(damage));
    return {RoundUp(in_owner.GetEventDamageBuffValue() * float(damage)), number};
}

std::optional<int> SkillUtility::GetGuardBreakDamage(const BattleParameter& in_owner,
                                                     const BattleParameter& in_target,
                                                     const GameSkillParameter& in_skill) {
    if (!in_target.is_guard) return {};
    // However strong the penetration or the guard, a hit takes between 1% and 50% of the skill's
    // power. A sum of 0.7 is cut to 0.5, so a power of 300 costs 150.
    const float part = std::clamp(in_owner.GetGuardPenetrationRatioBuffContainValue() +
                                      GameDefine::BASE_GUARD_PEN - in_target.GetGuardBuffContainValue(),
                                  0.01f, 0.5f);
    return RoundUp(part * float(in_skill.skill_master_data->guard_break_attack_power));
}

int SkillUtility::ClampDamge(int in_base_damage, int in_override_max_damage, bool in_guard,
                             bool in_guard_break) {
    const int most = in_override_max_damage < 0 ? BattleComponent::MAX_DAMAGE : in_override_max_damage;
    // A hit that isn't held off by a guard does at least 1 damage, even if the base is negative.
    // With an override of 0 the minimum must drop to 0 as well, since std::clamp requires least <=
    // most.
    const int least = in_guard && !in_guard_break ? 0 : std::min(most, 1);
    return std::clamp(in_base_damage, least, most);
}

Compatibility SkillUtility::GetCompatibility(const BattleParameter& in_owner,
                                             const BattleParameter& in_target) {
    return SystemUtility::StyleCompatibility(int(StyleOf(in_owner)), int(StyleOf(in_target)));
}

float SkillUtility::GetCompatibilityValue(Compatibility in_compatibility) {
    switch (in_compatibility) {
    case Compatibility::Advantage:
        return 1.25f;
    case Compatibility::DisAdvantage:
        return 0.75f;
    default:
        return 1;
    }
}

Number SkillUtility::GetDamageNumberType(Compatibility in_compatibility) {
    switch (in_compatibility) {
    case Compatibility::Advantage:
        return Number::Advantage;
    case Compatibility::DisAdvantage:
        return Number::DisAdvantage;
    default:
        return Number::None;
    }
}

bool SkillUtility::IsCritical(float in_ratio) {
    const float roll = Random::Range(0.0f, 1.0f) * 100;
    // The second condition makes a chance of 100 certain even when the roll is exactly 100. With a
    // chance of 0 no roll is low enough.
    return roll < in_ratio || (in_ratio >= 100 && roll == in_ratio);
}

int SkillUtility::GetHoldStep(float in_hold_time, float in_max_hold_time, int in_max_step) {
    // A time of 0 would round up to step 0, so it counts as a very short press. With a maximum of
    // 2 seconds and 3 steps, 0.5 seconds give 0.75, so step 1, and 1.5 seconds give 2.25, so step
    // 3. The maximum time is a divisor and must be above 0.
    const float held = in_hold_time == 0 ? 0.01f : in_hold_time;
    return RoundUp(held / in_max_hold_time * float(in_max_step));
}

int SkillUtility::Lottery(const std::vector<int>& in_weights) {
    const float total = float(std::reduce(in_weights.begin(), in_weights.end())) / 100;
    // Each index owns a stretch of the total as long as its weight. With weights 30, 0 and 70 the
    // total is 1: a draw of 0.1 gives index 0, and 0.5 gives index 2.
    const float drawn = Random::Range(0.0f, total);
    float running = 0;
    for (size_t index = 0; index < in_weights.size(); ++index) {
        running += float(in_weights[index]) / 100;
        if (drawn < running && in_weights[index] > 0) return int(index);
    }
    // Reached when the draw equals the total, which includes weights that are all zero, and for an
    // empty list, where the result is -1.
    return int(in_weights.size()) - 1;
}

}
