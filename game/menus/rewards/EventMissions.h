#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Whether a reward waits among an event's missions, which are a group of their own. Without an answer there
// is none to show.
Task<bool> HasEventMissionReward(int challengeGroupId);

}
