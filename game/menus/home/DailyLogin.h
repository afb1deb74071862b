#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

// Tells the server that the player is there. The first time of a day brings a bonus, which a menu shows; what
// lies behind it is hidden meanwhile. Done when he has left it.
Task<> DailyLogin(Callback<bool> in_show_display);

}
