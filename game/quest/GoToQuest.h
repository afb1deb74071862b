#pragma once

#include "engine/async/Task.h"
#include "game/net/api/CommonRecords.h"

namespace solvane {

// Into the field where the player goes on with a quest, or can take it on. False when the server doesn't let
// him; he has been told then, and nothing has changed.
Task<bool> GoToQuest(int in_quest_id, QuestTypes in_type, int in_field_id);

}
