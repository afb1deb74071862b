#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class CharacterUpgradeMenuLvPanel;
}

namespace solvane::parts {

enum class LevelUpTarget { Character, Style };
// Shows the current and the maximum level of a character, or of a character's style. `parent` must be at
// least 760 wide and 320 high, so that the controls for choosing a new level fit in too.
CharacterUpgradeMenuLvPanel& LevelPanel(ui::Parent parent, LevelUpTarget target);

}
