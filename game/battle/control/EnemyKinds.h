#pragma once

#include "game/battle/control/BossController.h"

namespace solvane {

class MidBossController final : public EnemyController {
public:
    EnemyType GetEnemyType() const override { return EnemyType::MidBoss; }
};

struct IEnemyType {
    virtual EnemyController::EnemyType GetEnemyType() const = 0;
};

// A component of an enemy's template, which selects the class of the enemy's controller and the EnemyType.
template <class T> class EnemyControllerComponent : public ControllerComponent<T>, public IEnemyType {
public:
    EnemyController::EnemyType GetEnemyType() const override { return EnemyController::EnemyType::Normal; }
};

class BossControllerComponent final : public EnemyControllerComponent<BossController> {
public:
    EnemyController::EnemyType GetEnemyType() const override { return EnemyController::EnemyType::Boss; }
};

class MidBossControllerComponent final : public EnemyControllerComponent<MidBossController> {
public:
    EnemyController::EnemyType GetEnemyType() const override { return EnemyController::EnemyType::MidBoss; }
};

// Read the controller's class and the enemy type from a pawn's template. The default is a normal enemy.
namespace ControllerUtility {
ControllerType GetControllerType(const PawnObject& in_pawn);
EnemyController::EnemyType GetControllerEnemyType(const PawnObject& in_pawn);
}

}
