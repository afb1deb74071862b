/*
 * Parameters for opening the menu, which reads `eventId` only after a battle.
 */
#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

struct UnionDecisiveBattleMenuInitParameter final : MenuSceneInitParameter {
    int eventQuestScheduleId = 2;
    int eventId = 0;
    bool isBackFromBattle = false;
};

}
