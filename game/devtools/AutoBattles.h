#pragma once

#include "engine/async/Task.h"
#include "game/core/SceneManager.h"

namespace solvane {

// Prepares the scene of an auto battle as the menus at home do: gets an opponent for the player's first team
// from the game server, and reports the battle's start. Does nothing for other scenes. If the server refuses,
// shows an error and returns false.
Task<bool> PrepareAutoBattle(SceneManager::Scene scene);

}
