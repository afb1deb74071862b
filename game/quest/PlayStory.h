#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Into the field, where the player goes on with a quest of the story or begins it. False when the server
// doesn't let him; he has been told then.
Task<bool> PlayStory(int in_quest_id);
// The same with the chosen party for a quest of the day.
Task<bool> BeginDailyQuest(int in_quest_id);
// And for a quest of a battle event, or an arena's ticket, which gems may pay for.
Task<bool> BeginEventBattle(int in_event_id, int in_quest_id);
Task<bool> BeginArenaBattle(std::string in_ticket_id, bool in_use_stone);
// The quests as the server has them, the story that waits beside a daily quest or a battle among them:
// without it, who goes on with the story would begin anew. Insists on an answer, as the player can't play on
// without.
Task<> FetchQuests();
// The next field is the free one, from its beginning.
void PrepareFreeMode();

}
