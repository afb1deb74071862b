#pragma once

#include "game/modes/team-editor/EditedTeam.h"
#include "tests/support/Player.h"

// A player with eight styles and some equipment, who is in the season and in a union. Three of the first team
// are there: 1001 wears a piece and has set an ability, and 2001 wears another.
localserver::PlayerAccount& TeamPlayer(Game& game);

// His first team of either mode, as its menu would hold it.
enum class TeamMode { Conflict, Union };
engine::Own<solvane::EditedTeam> TeamOf(Game& game, TeamMode mode);
