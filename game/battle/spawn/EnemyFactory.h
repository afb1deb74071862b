#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/battle/ui/FreeBattleEvent.h"

namespace solvane {

class ObjectGenerator;
struct BattleStatus;

// Makes one enemy with all that it needs to fight. What is under way is called off when the enemy is deleted
// meanwhile, as it is when the player leaves.
class EnemyFactory final : public Object {
public:
    explicit EnemyFactory(ObjectGenerator& in_generator);

    struct Order {
        int generate_id = 0;
        int enemy_id = 0;
        // Its number in the slot, which also names it.
        int counter = 0;
        glm::vec3 position = {0, 0, 0};
        glm::quat rotation = {1, 0, 0, 0};
        float start_alpha = 1;
        // How many times as strong as usual.
        float strength = 1;
        EnemyDeadAction dead_action;
        // Says which controller the enemy gets; its template's when not set.
        ControllerType (*controller)(const PawnObject& pawn) = nullptr;
    };
    struct Enemy {
        MasterRow<EnemyDataMasterData> data;
        MasterRow<EnemyStatusMasterData> status;
        Ref<PawnObject> pawn;
        Ref<EnemyController> controller;
    };

    // The whole enemy, which then belongs to its slot; empty when there is none.
    Task<Ref<EnemyController>> CreateEnemy(Order order);

    // For enemies with stats or a name of their own: the pawn with its model and a controller (neither when
    // there is no such enemy), and then its stats, skills, weapon and voice.
    Task<Enemy> CreateEnemyPawn(Order order);
    Task<> SetBattleData(Enemy enemy, int generate_id, BattleStatus battle_status);

private:
    Task<Ref<PawnObject>> CreateEnemyModel(Order order, MasterRow<EnemyDataMasterData> in_enemy_data);
    Task<> PrepareForBattle(Enemy enemy, int generate_id, BattleStatus battle_status);

    Ref<ObjectGenerator> generator;
};

}
