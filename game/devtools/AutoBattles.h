#pragma once

#include "engine/async/Task.h"
#include "game/core/SceneManager.h"

namespace solvane {

// The battles that fight by themselves need two teams. Draws an opponent for the player's first team and
// begins the battle with the game server, as the menus at home do. Every other scene is ready at once. False
// when the server refuses, which the player has been told.
Task<bool> PrepareAutoBattle(SceneManager::Scene scene);

}
