#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class CharacterUpgradeMenuLvPanel;
}

namespace solvane::parts {

enum class LevelUpTarget { Character, Style };
// Shows the current and the maximum level of a character or style. `parent` must be at least 760 wide and 320
// high, as the controls for choosing a new level also open there.
CharacterUpgradeMenuLvPanel& LevelPanel(ui::Parent parent, LevelUpTarget target);

}
