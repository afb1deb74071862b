#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

// Leads to the event of a schedule: to its menu, which reports to the callbacks, or to the scene that takes
// the place of this one. False when there is nothing to open.
bool OpenEvent(int eventQuestScheduleId, MenuSceneCallbacks callbacks);

}
