#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/battle/ui/FreeBattleEvent.h"

namespace solvane {

class ObjectGenerator;
struct BattleStatus;

// Creates an enemy with its model, controller, stats and skills. If the enemy is deleted meanwhile, for
// example because the player has walked away, its creation is cancelled.
class EnemyFactory final : public Object {
public:
    explicit EnemyFactory(ObjectGenerator& in_generator);

    struct Order {
        int generate_id = 0;
        int enemy_id = 0;
        // Numbers the enemies that have the same `generate_id`. Also part of the enemy's `user_id`.
        int counter = 0;
        glm::vec3 position = {0, 0, 0};
        glm::quat rotation = {1, 0, 0, 0};
        float start_alpha = 1;
        // Factor for the enemy's stats.
        float strength = 1;
        EnemyDeadAction dead_action;
        // Chooses the class of the enemy's controller. If null, the enemy's template decides.
        ControllerType (*controller)(const PawnObject& pawn) = nullptr;
    };
    struct Enemy {
        MasterRow<EnemyDataMasterData> data;
        MasterRow<EnemyStatusMasterData> status;
        Ref<PawnObject> pawn;
        Ref<EnemyController> controller;
    };

    // Creates a complete enemy and registers the enemy in the ObjectGenerator. Returns null if no enemy has
    // the id `order.enemy_id`.
    Task<Ref<EnemyController>> CreateEnemy(Order order);

    // The two steps of CreateEnemy, for callers that set the enemy's stats themselves. CreateEnemyPawn
    // creates the pawn with its model and controller. If no enemy has the id `order.enemy_id`, `pawn` and
    // `controller` are null.
    Task<Enemy> CreateEnemyPawn(Order order);
    // Adds stats, skills, weapon and voice.
    Task<> SetBattleData(Enemy enemy, int generate_id, BattleStatus battle_status);

private:
    Task<Ref<PawnObject>> CreateEnemyModel(Order order, MasterRow<EnemyDataMasterData> in_enemy_data);
    Task<> PrepareForBattle(Enemy enemy, int generate_id, BattleStatus battle_status);

    Ref<ObjectGenerator> generator;
};

}
