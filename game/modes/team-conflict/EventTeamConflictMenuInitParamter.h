#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

struct EventTeamConflictMenuInitParamter final : MenuSceneInitParameter {
    // Set if the player returns from a team conflict battle.
    bool _isBackFromReslut = false;
};

}
