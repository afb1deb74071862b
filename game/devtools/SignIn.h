#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Who jumps away from the title hasn't entered the game: fetches what the server knows of the player, and
// creates him where there is none. False when it refuses, which has been told.
Task<bool> SignIn();

}
