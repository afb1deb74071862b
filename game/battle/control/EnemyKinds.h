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

// On an enemy's template: which controller it gets, and what rank it has.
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

// What a pawn's template says of its controller; a plain enemy's when it says nothing.
namespace ControllerUtility {
ControllerType GetControllerType(const PawnObject& in_pawn);
EnemyController::EnemyType GetControllerEnemyType(const PawnObject& in_pawn);
}

}
