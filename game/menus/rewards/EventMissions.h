#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Whether the player can receive a reward for an event's missions, which form the group `challengeGroupId`.
// False if the server doesn't answer.
Task<bool> HasEventMissionReward(int challengeGroupId);

}
