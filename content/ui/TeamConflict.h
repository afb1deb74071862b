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
// The menu's tips button in the same row, which closes up while a page hides the button.
TipsButton& TipsBeside(const EventTeamConflictStaminaAndGem& header);
SeasonPlace& PlaceBadge(ui::Parent parent, float size);

}
