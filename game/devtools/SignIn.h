#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Logs the player in after a developer has jumped from the title straight into another scene, which skips the
// usual login. Creates a player if there is none, and loads the player's data from the server. Returns false
// if the login has failed.
Task<bool> SignIn();

}
