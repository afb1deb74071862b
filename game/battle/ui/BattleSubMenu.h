#pragma once

#include "game/battle/flow/BattleSetup.h"

namespace solvane {

// The menu of a paused battle: help, another try, giving up.
class BattleSubMenu : public Behaviour {
public:
    virtual void Initialize() {}
    // The action runs once it has closed.
    virtual void Open(Callback<> in_close_action, const BattleInfoData& in_info_data) = 0;
};

}
