#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// The pictures of a hit on a style that the attacker's beats, and on one that beats it. Where there is none
// the icon shows a colour.
struct BattleCompatibilityIconData {
    std::string advantage, dis_advantage;
    FIELDS(BattleCompatibilityIconData, advantage, dis_advantage)
};

}
