#pragma once

#include "game/battle/control/EnemyController.h"

namespace solvane {

// Controls an enemy of a co-op battle.
class MultiplayEnemyController : public EnemyController {};

class MultiplayBossEnemyController final : public MultiplayEnemyController {
public:
    EnemyType GetEnemyType() const override { return EnemyType::Boss; }
};

class MultiplayMidBossEnemyController final : public MultiplayEnemyController {
public:
    EnemyType GetEnemyType() const override { return EnemyType::MidBoss; }
};

}
