#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class EventTeamConflictStaminaAndGem;
class SeasonPlace;
class TipsButton;
}

// What the menus of seasons have in common.
namespace solvane::parts {

// In the upper right corner of a menu.
EventTeamConflictStaminaAndGem& StaminaAndGem(SceneObject& object);
// Adds the menu's tips button to the row of `StaminaAndGem`, which leaves no gap while the button is hidden.
TipsButton& TipsBeside(const EventTeamConflictStaminaAndGem& header);
SeasonPlace& PlaceBadge(ui::Parent parent, float size);

}
