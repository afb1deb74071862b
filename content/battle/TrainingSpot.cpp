/*
 * Registers, under the name Battle/TrainingSpot, a template that puts the components of a training
 * battle on one root object.
 */
#include "engine/scene/Template.h"
#include "game/battle/rules/BattleAreaComponent.h"
#include "game/battle/rules/BattleBGMComponent.h"
#include "game/battle/rules/BattleCameraComponent.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/rules/BattleContextUIComponent.h"
#include "game/battle/rules/BattleNoticeComponent.h"
#include "game/battle/rules/EnemySetTargetComponent.h"
#include "game/battle/rules/HPSafetyComponent.h"
#include "game/battle/rules/TrainingEnemyGroupAIComponent.h"

// The battle of a TrainingBattleEvent. Don't add a component that ends the battle: the training goes on until
// the player leaves.
static const engine::AuthoredTemplate trainingSpot("Battle/TrainingSpot", [](engine::SceneObject& root) {
    using namespace solvane::Battle::BattleContext;
    root.Add<TrainingBattleContextDataComponent>();
    root.Add<BattleContextComponent2>();
    root.Add<BattleAreaComponent>();
    root.Add<BattleBGMComponent>();
    root.Add<BattleContextUIComponent>();
    root.Add<EnemySetTargetComponent>();
    root.Add<BattleCameraComponent>();
    root.Add<BattleNoticeComponent>();
    root.Add<HPSafetyComponent>();
    root.Add<TrainingEnemyGroupAIComponent>();
    // Despite the similar name, this is another type than the component added just before, and the
    // root gets both. The distance is set through the reference that Add returns, so it applies to
    // this root's component and is in place before the function ends.
    root.Add<solvane::Battle::Training::TrainingEnemyGroupAI>().min_wait_point_distance = 2;
});
