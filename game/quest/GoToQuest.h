#pragma once

#include "engine/async/Task.h"
#include "game/net/api/CommonRecords.h"

namespace solvane {

// Takes the player to the field where a quest continues or can be accepted. Returns false if the server
// refuses. The player has seen the error then, and nothing has changed.
Task<bool> GoToQuest(int in_quest_id, QuestTypes in_type, int in_field_id);

}
