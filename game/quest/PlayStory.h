#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Takes the player to the field, to begin or continue a story quest. Returns false if the server refuses. The
// player has seen the error then.
Task<bool> PlayStory(int in_quest_id);
// Takes the player to the field, to begin a daily quest with the chosen party. Like `PlayStory`, returns
// false if the server refuses.
Task<bool> BeginDailyQuest(int in_quest_id);
// Takes the player to the field, to begin a quest of a battle event. Like `PlayStory`, returns false if the
// server refuses.
Task<bool> BeginEventBattle(int in_event_id, int in_quest_id);
// Takes the player to the arena, to fight the enemies that an arena ticket lists. Like `PlayStory`, returns
// false if the server refuses. Repeating a battle that the player has already won costs the arena's retry
// points, or gems with `in_use_stone`.
Task<bool> BeginArenaBattle(std::string in_ticket_id, bool in_use_stone);
// Requests the current quests from the server. Without them, a story quest would start from the beginning
// after a daily quest or another battle has interrupted it. Retries until the server answers, as the player
// can't continue without the quests.
Task<> FetchQuests();
// Makes the next field begin in free mode, at the starting point of free mode.
void PrepareFreeMode();

}
