#pragma once

#include "game/battle/flow/BattleSetup.h"

// Settings for the battles at a place in the field, which replace the defaults.
namespace solvane::Battle {

class BattleAreaSettingComponent final : public Behaviour {
public:
    BattleAreaData area;
};

class BattleBGMSettingComponent final : public Behaviour {
public:
    BattleBGMData bgm;
};

class BattleMoveAnimSettingComponent final : public Behaviour {
public:
    BattleMoveAnimData move_anim;
};

class BattleUISettingComponent final : public Behaviour {
public:
    BattleUIData ui;
};

}
