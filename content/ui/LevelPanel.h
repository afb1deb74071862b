#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class CharacterUpgradeMenuLvPanel;
}

namespace solvane::parts {

enum class LevelUpTarget { Character, Style };
// Shows the level of a character or style, and how far the next one is. The part in which the player chooses
// a level covers the same place, so `parent` must be at least 760 wide and 320 high.
CharacterUpgradeMenuLvPanel& LevelPanel(ui::Parent parent, LevelUpTarget target);

}
