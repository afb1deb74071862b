#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Tells until when the reserved deletion can be taken back, and does so when the player wants it; true when
// the server has agreed.
Task<bool> OfferToKeepAccount(int64_t deleteDate);

}
