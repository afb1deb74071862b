#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

// Leads to the event of a schedule, and goes on when the player has left its menu. Cancelled when another
// scene takes the place of this one, and false when there is nothing to see. `beforeShown` is awaited before
// the screen uncovers what lay below.
Task<bool> VisitEvent(int eventQuestScheduleId, Callback<bool> show,
                      std::function<Task<>()> beforeShown = {});

}
