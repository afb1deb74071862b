#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Logs the player in after a jump from the title, where the usual login was skipped. Creates a player if
// there is none, and loads the player's data from the server. If that fails, shows an error and returns
// false.
Task<bool> SignIn();

}
