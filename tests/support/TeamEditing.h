#pragma once

#include "game/modes/team-editor/EditedTeam.h"
#include "tests/support/Player.h"

// Creates a player with six styles and some equipment, who takes part in the season of team conflicts and has
// joined a union. The first team has three members: 1001 with a piece of equipment and an ability, 2001 with
// another piece, and 4001.
localserver::PlayerAccount& TeamPlayer(Game& game);

enum class TeamMode { Conflict, Union };
// Returns the player's first team in this mode, in the form that the mode's menu edits.
engine::Own<solvane::EditedTeam> TeamOf(Game& game, TeamMode mode);
