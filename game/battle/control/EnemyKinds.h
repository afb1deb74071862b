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

// Return the class of the controller that a pawn needs, and its enemy type. A pawn without an
// EnemyControllerComponent is a normal enemy.
namespace ControllerUtility {
ControllerType GetControllerType(const PawnObject& in_pawn);
EnemyController::EnemyType GetControllerEnemyType(const PawnObject& in_pawn);
}

}
