#pragma once

#include "game/core/SceneManager.h"
#include "tests/support/Player.h"

// Prepares a team conflict or a union conflict, as their menus do after the player has chosen an opponent:
// the server has started the battle, and the game data has both teams. The player's team contains every
// character. `rival` is the opponent's index in the list.
void ChooseOpponent(Game& game, solvane::SceneManager::Scene battle, size_t rival = 0);
