#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

// Opens the menu of an event, and returns true when the player has left it. Returns false at once if the
// event has no menu. Throws Cancelled if another scene replaces the present one. `show` is called with false
// to hide the screen below the menu, and with true to show it again. `beforeShown` is awaited before that
// screen becomes visible again.
Task<bool> VisitEvent(int eventQuestScheduleId, Callback<bool> show,
                      std::function<Task<>()> beforeShown = {});

}
