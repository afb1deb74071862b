#pragma once

#include "game/battle/flow/BattleContextComponent.h"

namespace solvane {

// Starts a battle against the enemy group `in_generate_id`. After the battle the home and menu buttons stay
// hidden, because the player leaves the field.
class GroupBattleContextComponent final : public BattleContextComponent {
protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

// Like GroupBattleContextComponent, but for battles after which the player stays in the field: the home and
// menu buttons are shown again after the battle. Both classes count the enemies in the same way.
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
