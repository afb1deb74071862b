#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

struct EventTeamConflictMenuInitParamter final : MenuSceneInitParameter {
    explicit EventTeamConflictMenuInitParamter(bool from_battle) : _isBackFromReslut(from_battle) {}
    bool _isBackFromReslut;
};

}
