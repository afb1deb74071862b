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

// Attached to an enemy's object, this component selects `T` as the class of the enemy's controller.
// Subclasses for bosses return another EnemyType.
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

// Return the class of the controller that a pawn needs, and the pawn's EnemyType. A pawn without an
// EnemyControllerComponent is a normal enemy.
namespace ControllerUtility {
ControllerType GetControllerType(const PawnObject& in_pawn);
EnemyController::EnemyType GetControllerEnemyType(const PawnObject& in_pawn);
}

}
