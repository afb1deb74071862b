#pragma once

#include "engine/async/Task.h"
#include "game/net/api/CommonRecords.h"

namespace solvane {

// Takes the player to the field where a quest continues or can be accepted. False if the server refuses. The
// player has been told then, and nothing has changed.
Task<bool> GoToQuest(int in_quest_id, QuestTypes in_type, int in_field_id);

}
