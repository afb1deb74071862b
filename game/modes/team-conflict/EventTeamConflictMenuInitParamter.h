#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

struct EventTeamConflictMenuInitParamter final : MenuSceneInitParameter {
    // The player comes back from a battle there.
    bool _isBackFromReslut = false;
};

}
