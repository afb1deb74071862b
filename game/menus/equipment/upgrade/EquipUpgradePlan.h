#pragma once

#include "game/data/SystemParameters.h"

namespace solvane {

// What strengthening a piece of equipment makes of it, and its price in money.
struct EquipUpgradePlan {
    EquipParameter next;
    int64_t cost = 0;

    // From the experience of other pieces. What goes beyond its level limit is lost, but not paid for.
    static EquipUpgradePlan LevelUp(const EquipParameter& piece, const std::vector<int64_t>& materials);
    // Nothing when its limit can't rise further.
    static std::optional<EquipUpgradePlan> BreakLimit(const EquipParameter& piece);
    // From so many copies of it.
    static EquipUpgradePlan RaiseAbility(const EquipParameter& piece, int copies);
};

}
