#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Into the field, where the player goes on with a quest of the story or begins it. False when the server
// doesn't let him; he has been told then.
Task<bool> PlayStory(int in_quest_id);
// The same with the chosen party for a quest of the day.
Task<bool> BeginDailyQuest(int in_quest_id);

}
