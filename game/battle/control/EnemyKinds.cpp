/*
 * Looks up the controller class and the enemy type through two separate component interfaces, so
 * each falls back on its own, to EnemyController and to Normal.
 */
#include "game/battle/control/EnemyKinds.h"

namespace solvane::ControllerUtility {

ControllerType GetControllerType(const PawnObject& in_pawn) {
    auto component = in_pawn.object().Get<ICreateController>();
    return component ? component->GetControllerType() : &MakeController<EnemyController>;
}

EnemyController::EnemyType GetControllerEnemyType(const PawnObject& in_pawn) {
    auto component = in_pawn.object().Get<IEnemyType>();
    return component ? component->GetEnemyType() : EnemyController::EnemyType::Normal;
}

}
