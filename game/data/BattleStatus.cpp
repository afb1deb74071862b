/*
 * Adds two sets of stats field by field, with a table of member pointers in place of a line for
 * each stat.
 */
#include "game/data/BattleStatus.h"

#include "engine/core/Numbers.h"

namespace solvane {

// Neither operand changes. The order of the table doesn't matter, but each field must be in it
// once, as a field left out would stay 0 in the sum.
BattleStatus BattleStatus::operator+(const BattleStatus& other) const {
    static constexpr int BattleStatus::* stats[] = {&BattleStatus::hp,
                                                    &BattleStatus::atk,
                                                    &BattleStatus::def,
                                                    &BattleStatus::cri,
                                                    &BattleStatus::cri_damage,
                                                    &BattleStatus::resist_cri_damage,
                                                    &BattleStatus::guard,
                                                    &BattleStatus::guard_penetration,
                                                    &BattleStatus::skill,
                                                    &BattleStatus::resist_skill,
                                                    &BattleStatus::def_penetration,
                                                    &BattleStatus::resist_injured,
                                                    &BattleStatus::resist_fear,
                                                    &BattleStatus::resist_knockback,
                                                    &BattleStatus::guard_back_angle,
                                                    &BattleStatus::guard_reset_heal,
                                                    &BattleStatus::guard_release_heal,
                                                    &BattleStatus::max_guard_gauge,
                                                    &BattleStatus::guard_gauge_cust,
                                                    &BattleStatus::step_guard_gauge_cost};
    // Stops the build if a field is added to the struct but not to the table. Now 20 entries of 4
    // bytes match a struct of 80 bytes. This works only while all fields are of type int.
    static_assert(sizeof(stats) / sizeof(stats[0]) * sizeof(int) == sizeof(BattleStatus));
    BattleStatus sum;
    // Adds in 64 bits and then limits the result to the range of int: 2,000,000,000 +
    // 1,000,000,000 gives 2,147,483,647 instead of overflowing.
    for (auto stat : stats)
        sum.*stat = SaturatingCast<int>(int64_t(this->*stat) + other.*stat);
    return sum;
}

}
