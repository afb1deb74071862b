#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

struct EventTeamConflictMenuInitParamter final : MenuSceneInitParameter {
    explicit EventTeamConflictMenuInitParamter(bool isBackFromReslut = false)
        : _isBackFromReslut(isBackFromReslut) {}

    // The player comes back from a battle there.
    bool _isBackFromReslut;
};

}
