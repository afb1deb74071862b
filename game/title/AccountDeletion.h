#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Tells the player until when the scheduled deletion can be cancelled, and offers that. True if the server
// has cancelled it.
Task<bool> OfferToKeepAccount(int64_t deleteDate);

}
