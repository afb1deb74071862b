/*
 * Carries the id of one event schedule to a menu scene when it opens.
 */
#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

struct EventMarathonMenuSceneInitParameter final : MenuSceneInitParameter {
    explicit EventMarathonMenuSceneInitParameter(int schedule) : eventQuestScheduleId(schedule) {}
    int eventQuestScheduleId;
};

}
