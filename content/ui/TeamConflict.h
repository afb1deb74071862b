#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class EventTeamConflictStaminaAndGem;
class SeasonPlace;
}

// What the menus of seasons have in common.
namespace solvane::parts {

// In the upper right corner of a menu, beside its tips button.
EventTeamConflictStaminaAndGem& StaminaAndGem(SceneObject& object);
SeasonPlace& PlaceBadge(ui::Parent parent, float size);

}
