#pragma once

#include "engine/async/Task.h"

namespace solvane {

// After a jump away from the title, the player isn't logged in yet. Loads the player's data from the server,
// and creates a player if there is none. False when the server refuses; the player has been told then.
Task<bool> SignIn();

}
