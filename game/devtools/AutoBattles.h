#pragma once

#include "engine/async/Task.h"
#include "game/core/SceneManager.h"

namespace solvane {

// Prepares the scene of an auto battle: draws an opponent for the player's first team and reports the
// battle's start to the game server, as the menus at home do. Does nothing for other scenes. If the server
// refuses, shows an error and returns false.
Task<bool> PrepareAutoBattle(SceneManager::Scene scene);

}
