#pragma once

#include "game/battle/flow/BattleContextComponent.h"

namespace solvane {

// Against all enemies of the place; home and menu stay away afterwards.
class GroupBattleContextComponent final : public BattleContextComponent {
protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

// The same, and home and menu come back.
class EnemyCountBattleContextComponent final : public BattleContextComponent {
protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

// Against one of them.
class SingleTargetBattleContextComponent final : public BattleContextComponent {
public:
    int enemy_id = 0;
    // In percent.
    float end_hp_ratio = 0;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

}
