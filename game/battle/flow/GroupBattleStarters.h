#pragma once

#include "game/battle/flow/BattleContextComponent.h"

namespace solvane {

// Starts a battle against all enemies of the spawn slot `in_generate_id`. The home and menu buttons stay
// hidden after the battle.
class GroupBattleContextComponent final : public BattleContextComponent {
protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

// Like GroupBattleContextComponent, but the home and menu buttons are shown again after the battle.
class EnemyCountBattleContextComponent final : public BattleContextComponent {
protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

// Starts a battle that is won by beating one particular enemy.
class SingleTargetBattleContextComponent final : public BattleContextComponent {
public:
    int enemy_id = 0;
    // Percentage of HP at which the enemy is beaten.
    float end_hp_ratio = 0;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

}
