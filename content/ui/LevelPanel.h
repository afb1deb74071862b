#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class CharacterUpgradeMenuLvPanel;
}

namespace solvane::parts {

enum class Grower { Character, Style };
// Shows how far one of these has grown. Where the player chooses a level, it takes the same room: at least
// 320 high and 760 broad.
CharacterUpgradeMenuLvPanel& LevelPanel(ui::Parent parent, Grower grower);

}
