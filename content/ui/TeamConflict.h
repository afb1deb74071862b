#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class EventTeamConflictStaminaAndGem;
class SeasonPlace;
class TipsButton;
}

// Parts of the menus of team conflicts. The menus of union decisive battles use some of them, too.
namespace solvane::parts {

// The player's stamina and gems, in the upper right corner of a menu.
EventTeamConflictStaminaAndGem& StaminaAndGem(SceneObject& object);
// Adds the menu's tips button to the header's row. While the button is hidden, the row has no gap in its
// place.
TipsButton& TipsBeside(const EventTeamConflictStaminaAndGem& header);
SeasonPlace& PlaceBadge(ui::Parent parent, float size);

}
