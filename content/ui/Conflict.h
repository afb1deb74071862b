#pragma once

#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"

namespace solvane {
class TeamConflictBattleMainUI;
class TeamConflictBattleResultUI;
}

// What belongs to the battles of teams that fight by themselves.
namespace solvane::parts {

// The sides are told apart by these everywhere.
inline constexpr Color playersColor = {0.3f, 0.62f, 1, 1}, enemysColor = {1, 0.38f, 0.36f, 1};

TeamConflictBattleMainUI& ConflictHud(Scene& scene, bool is_union);
// Who has won, in a scene of its own.
TeamConflictBattleResultUI& ConflictResult(Scene& scene, bool is_union);

}
