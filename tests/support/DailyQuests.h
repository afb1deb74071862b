#pragma once

#include "tests/support/Game.h"

// A new player, if there is none, who has won the first daily quests; with gems, tickets and the tables that
// their menu needs.
localserver::PlayerAccount& PrepareDailyQuests(Game& game);
