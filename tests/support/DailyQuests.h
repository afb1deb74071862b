#pragma once

#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "tests/support/Game.h"

// Prepares the player for the menu of daily quests: the first quests are cleared, and there are gems, skip
// tickets and the master tables of the menu. Creates the player if there is none.
localserver::PlayerAccount& PrepareDailyQuests(Game& game);

// Wait until the menu's list of groups, or of difficulties, can be used.
solvane::DailyQuestList& DailyGroups(Game& game);
solvane::DailyQuestDifficultyList& DailyDifficulties(Game& game);
