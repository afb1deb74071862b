#pragma once

#include "game/core/SceneManager.h"
#include "tests/support/Player.h"

// What the menus of the season and of the unions leave behind when the player has chosen an opponent: the
// server knows of the battle, and the game data has both teams. In the player's is every character.
void ChooseOpponent(Game& game, solvane::SceneManager::Scene battle, size_t rival = 0);
