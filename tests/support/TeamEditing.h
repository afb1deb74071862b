#pragma once

#include "game/modes/team-editor/EditedTeam.h"
#include "tests/support/Player.h"

// Creates a player with six character styles, who takes part in team conflicts and has joined a union. The
// first team has the styles 1001 (with a piece of equipment and an ability), 2001 (with another piece of
// equipment) and 4001.
localserver::PlayerAccount& TeamPlayer(Game& game);

enum class TeamMode { Conflict, Union };
// Returns the player's first team in this mode.
engine::Own<solvane::EditedTeam> TeamOf(Game& game, TeamMode mode);
