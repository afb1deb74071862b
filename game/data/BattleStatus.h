/*
 * Holds a fighter's stats as plain integers that can be added and compared as a whole.
 */
#pragma once

namespace solvane {

// The stats of a fighter in battle.
struct BattleStatus {
    // Every field starts at 0, so adding a default `BattleStatus` changes nothing. New fields must
    // also go into the table in `operator+`.
    int hp = 0, atk = 0, def = 0;
    int cri = 0, cri_damage = 0, resist_cri_damage = 0;
    int guard = 0, guard_penetration = 0;
    int skill = 0, resist_skill = 0;
    int def_penetration = 0;
    int resist_injured = 0, resist_fear = 0, resist_knockback = 0;
    int guard_back_angle = 0, guard_reset_heal = 0, guard_release_heal = 0;
    int max_guard_gauge = 0, guard_gauge_cust = 0, step_guard_gauge_cost = 0;

    BattleStatus operator+(const BattleStatus& other) const;
    bool operator==(const BattleStatus&) const = default;
};

}
