#pragma once

#include "game/battle/flow/BattleSetup.h"

// On a place in the field, what its battles do otherwise than others.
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
