#pragma once

#include "game/data/SystemParameters.h"

namespace solvane {

// A piece of equipment after an upgrade, and the upgrade's price in money.
struct EquipUpgradePlan {
    EquipParameter next;
    int64_t cost = 0;

    // Returns the plan for raising the level with the experience of other pieces. The player pays only for
    // experience up to the level limit. The rest is lost.
    static EquipUpgradePlan LevelUp(const EquipParameter& piece, const std::vector<int64_t>& materials);
    // Returns the plan for raising the level limit, or nothing if the limit has reached its maximum.
    static std::optional<EquipUpgradePlan> BreakLimit(const EquipParameter& piece);
    // Returns the plan for improving the extra abilities with this number of copies of the piece.
    static EquipUpgradePlan RaiseAbility(const EquipParameter& piece, int copies);
};

}
