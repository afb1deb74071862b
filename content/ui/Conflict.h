#pragma once

#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"

namespace solvane {
class TeamConflictBattleMainUI;
class TeamConflictBattleResultUI;
}

// The HUD and the result of team conflicts, in which both teams fight automatically.
namespace solvane::parts {

// The colours of the two sides, wherever they are shown.
inline constexpr Color playersColor = {0.3f, 0.62f, 1, 1}, enemysColor = {1, 0.38f, 0.36f, 1};

TeamConflictBattleMainUI& ConflictHud(Scene& scene, bool is_union);
// Builds the screen that shows which team has won the battle.
TeamConflictBattleResultUI& ConflictResult(Scene& scene, bool is_union);

}
