#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Tells the player until when the scheduled deletion of the account can be cancelled, and asks whether to
// cancel it. Returns true if the server has cancelled it.
Task<bool> OfferToKeepAccount(int64_t deleteDate);

}
