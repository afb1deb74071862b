#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Returns whether the player can receive a reward for an event's missions, which form the group
// `challengeGroupId`. Returns false if the server doesn't answer.
Task<bool> HasEventMissionReward(int challengeGroupId);

}
