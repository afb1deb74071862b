/*
 * Turns master rows and levels into stats. Both versions of Of interpolate each stat linearly
 * through AtLevel and AtRatio, which round the result and keep it in the row's range. ApplyStyle
 * then changes the combined stats, and Power adds up the finished ones. The arithmetic uses float,
 * and WholeNumber and Sum take care of values that don't fit an int.
 */
#include "game/data/StatusCurves.h"

#include "engine/core/Numbers.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/GameDefine.h"

#include <cmath>

namespace solvane {
namespace {

// Rounds halves away from zero.
int Nearest(float value) { return StatusCurves::WholeNumber(std::round(double(value))); }

// `percent` is the increase, not the total: 200 raised by 15 is 1.15 * 200 = 230. A negative
// percentage lowers the stat.
int Raised(int stat, int percent) { return Nearest((float(percent) / 100 + 1) * float(stat)); }

// Adds in 64 bits, so that the sum of two ints can't overflow before it is cast.
int Sum(int64_t a, int64_t b) { return SaturatingCast<int>(a + b); }

}

int StatusCurves::WholeNumber(double value) {
    // NaN and infinity are handled first, because std::clamp lets NaN through and would turn
    // infinity into an ordinary large number.
    if (std::isnan(value)) return 0;
    if (std::isinf(value)) return std::numeric_limits<int>::min();
    // Converting a double that int64_t can't hold is undefined, hence the clamp. Its limits lie
    // outside the range of int, so a value such as 3e9 is still too large when SaturatingCast gets
    // it.
    return SaturatingCast<int>(int64_t(std::clamp(value, -1e10, 1e10)));
}

int StatusCurves::AtRatio(int ratio, int max_ratio, int min_value, int max_value) {
    // The difference is taken in 64 bits, as it can exceed an int if min_value is negative.
    const float range = float(int64_t(max_value) - min_value);
    const int value = Nearest(float(min_value) + float(ratio) / float(max_ratio) * range);
    // Also settles a max_ratio of 0. A positive ratio then gives infinity, which becomes the
    // smallest int and ends up as min_value. 0 / 0 gives NaN, which becomes 0 before it is limited
    // to the range.
    return std::max(std::min(value, max_value), min_value);
}

// Levels count from 1, so level 1 gives min_value. Level 50 of 100 with a range from 100 to 1090
// gives 100 + 49 / 99 * 990 = 590. Levels below 1 or above the maximum give the ends of the range.
int StatusCurves::AtLevel(int level, int max_level, int min_value, int max_value) {
    return AtRatio(Sum(level, -1), Sum(max_level, -1), min_value, max_value);
}

// All characters share one maximum level. `skill` comes from the critical ratio columns, here and
// for equipment.
BattleStatus StatusCurves::Of(const CharacterMasterData& row, int level) {
    const auto at = [&](int min, int max) {
        return AtLevel(level, GameDefine::CHARACTER_MAX_LEVEL, min, max);
    };
    return {.hp = at(row.min_hp, row.max_hp),
            .atk = at(row.min_atk, row.max_atk),
            .def = at(row.min_def, row.max_def),
            .cri = at(row.min_critical_chance, row.max_critical_chance),
            .cri_damage = at(row.min_critical_damage, row.max_critical_damage),
            .guard = at(row.min_guarding_power, row.max_guarding_power),
            .skill = at(row.min_critical_ratio, row.max_critical_ratio)};
}

BattleStatus StatusCurves::Of(const EquipMasterData& row, int level, int max_level) {
    const auto at = [&](int min, int max) { return AtLevel(level, max_level, min, max); };
    return {.hp = at(row.minHpValue, row.maxHpValue),
            .atk = at(row.minAtkValue, row.maxAtkValue),
            .def = at(row.minDefValue, row.maxDefValue),
            .cri = at(row.minCriticalChanceValue, row.maxCriticalChanceValue),
            .cri_damage = at(row.minCriticalDamageValue, row.maxCriticalDamageValue),
            .skill = at(row.minCriticalRatioValue, row.maxCriticalRatioValue)};
}

void StatusCurves::ApplyStyle(const StyleMasterData& row, int level, int max_level, int hp, int atk, int def,
                              BattleStatus& status) {
    const auto at = [&](int min, int max) { return AtLevel(level, max_level, min, max); };
    // The two percentages are added before they are applied: 10 from `hp` and 20 from the style
    // raise 1000 to 1300, not to 1320. A second call would raise the result again.
    status.hp = Raised(status.hp, Sum(hp, at(row.min_rev_hp, row.max_rev_hp)));
    status.atk = Raised(status.atk, Sum(atk, at(row.min_rev_atk, row.max_rev_atk)));
    status.def = Raised(status.def, Sum(def, at(row.min_rev_def, row.max_rev_def)));
    status.cri = Raised(status.cri, at(row.min_rev_critical, row.max_rev_critical));
    status.cri_damage =
        Raised(status.cri_damage, at(row.min_rev_critical_damage, row.max_rev_critical_damage));
    status.skill = Raised(status.skill, at(row.min_rev_skill, row.max_rev_skill));
    status.guard = Raised(status.guard, at(row.min_rev_guarding_power, row.max_rev_guarding_power));
    // Added after the percentages, so these values aren't raised by them. The guard angle, healing
    // and gauge values come straight from the row and don't depend on the level.
    status = status + BattleStatus{.resist_cri_damage = at(row.min_rst_critical, row.max_rst_critical),
                                   .guard_penetration = at(row.min_guarding_power, row.max_guarding_power),
                                   .resist_skill = at(row.min_rst_skill, row.max_rst_skill),
                                   .def_penetration = at(row.min_piercing_def, row.max_piercing_def),
                                   .resist_injured = at(row.min_rst_injured, row.max_rst_injured),
                                   .resist_fear = at(row.min_rst_fear, row.max_rst_fear),
                                   .guard_back_angle = row.guard_elevation_angle,
                                   .guard_reset_heal = row.recovery_after_guard_break,
                                   .guard_release_heal = row.recovery_after_guard,
                                   .max_guard_gauge = row.maximum_guard_gauge,
                                   .guard_gauge_cust = row.guard_gauge_cost,
                                   .step_guard_gauge_cost = row.step_guard_gauge_cost};
    // Whatever character, equipment or bonuses gave for this stat is dropped.
    status.resist_knockback = 0;
}

int64_t StatusCurves::Power(const BattleStatus& s) {
    // The sum is 64 bits wide, as thirteen large ints could overflow an int. Each stat counts one
    // to one on top of the base: 1000 hp and 200 atk alone give 1600.
    int64_t power = 400;
    for (int stat :
         {s.hp, s.atk, s.def, s.cri, s.cri_damage, s.resist_cri_damage, s.guard, s.guard_penetration, s.skill,
          s.resist_skill, s.def_penetration, s.resist_injured, s.resist_fear})
        power += stat;
    return power;
}

}
