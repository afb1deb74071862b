#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The pictures for a hit with a style advantage, and for one with a disadvantage.
struct BattleCompatibilityIconData {
    std::string advantage, dis_advantage;
    FIELDS(BattleCompatibilityIconData, advantage, dis_advantage)
};

}
