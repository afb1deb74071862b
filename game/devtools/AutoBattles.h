#pragma once

#include "engine/async/Task.h"
#include "game/core/SceneManager.h"

namespace solvane {

// Auto battles need two teams: draws an opponent for the player's first team and begins the battle with the
// game server, as the menus at home do. Other scenes need no preparation. False when the server refuses; the
// player has been told then.
Task<bool> PrepareAutoBattle(SceneManager::Scene scene);

}
