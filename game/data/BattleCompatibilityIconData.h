#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The names of the images for a hit: `advantage` if the attacker's style type is strong against the target's
// style type, `dis_advantage` if it is weak.
struct BattleCompatibilityIconData {
    std::string advantage, dis_advantage;
    FIELDS(BattleCompatibilityIconData, advantage, dis_advantage)
};

}
