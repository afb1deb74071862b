#pragma once

#include "game/battle/flow/BattleContextComponent.h"

namespace solvane {

// Starts a battle against an enemy group. For battles after which the player leaves the field: the home and
// menu buttons stay hidden.
class GroupBattleContextComponent final : public BattleContextComponent {
protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

// Starts a battle against an enemy group. For battles after which the player stays in the field: the home and
// menu buttons are shown again.
class EnemyCountBattleContextComponent final : public BattleContextComponent {
protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

// Starts a battle that is won by beating one particular enemy.
class SingleTargetBattleContextComponent final : public BattleContextComponent {
public:
    int enemy_id = 0;
    // The enemy is beaten when its HP falls to this percentage (0 to 100) of its maximum HP.
    float end_hp_ratio = 0;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

}
