#pragma once

#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "tests/support/Game.h"

// A new player, if there is none, who has won the first daily quests; with gems, tickets and the tables that
// their menu needs.
localserver::PlayerAccount& PrepareDailyQuests(Game& game);

// What the player sees of their menu, once he can use it.
solvane::DailyQuestList& DailyGroups(Game& game);
solvane::DailyQuestDifficultyList& DailyDifficulties(Game& game);
