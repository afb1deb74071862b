#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class CharacterUpgradeMenuLvPanel;
}

namespace solvane::parts {

enum class LevelUpTarget { Character, Style };
// Shows the current and the maximum level of a character or style. The panel in which the player chooses a
// new level covers this one, so `parent` must be at least 760 wide and 320 high.
CharacterUpgradeMenuLvPanel& LevelPanel(ui::Parent parent, LevelUpTarget target);

}
