#pragma once

#include "engine/core/Event.h"
#include "game/data/MasterTable.h"
#include "game/world/PawnObject.h"

namespace engine {
class SphereCollider;
}

namespace solvane {

class EnemyController;
class FreeBattleEvent;
struct EnemyDataMasterData;

// Runs when an enemy dies.
using EnemyDeadAction = Callback<MasterRow<EnemyDataMasterData>, Ref<EnemyController>>;

// Keeps a fight for a place until the player comes.
struct FreeBattleEventModel {
    Ref<FreeBattleEvent> free_battle_event;
    int generate_id = 0;
    int create_pos_id = 0;
    std::vector<int> enemy_ids;
    Ref<SceneObject> owner;
    float search_distance = 0;
    Callback<> load_end_event;
    EnemyDeadAction enemy_dead_action;
};

// A place in the free field where enemies wait for a fight. One of them stands there when the player comes
// near; nearer, he is offered the fight, and the others come when he takes it.
class FreeBattleEvent : public Behaviour {
public:
    // Set by the level: the spawn slot, where in it the enemies stand, and how near the player must come.
    int generate_id = 0, enemy_position_id = 0;
    float spawn_range = 5, talk_range = 5;
    Ref<SphereCollider> generated_collider;

    std::vector<Ref<PawnObject>> enemy_list;
    void SetEnemyObject(const std::vector<Ref<FieldObject>>& in_objects);

protected:
    void OnStart() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;
    // What is offered fits to where the player is.
    void OnFrame() override;
    void OnRemove() override { Withdraw(); }

private:
    Task<> CreateObject();
    void Reserve();
    // Or stand there like things.
    void MakeHostile(bool is_hostile);
    void Offer();
    void Withdraw();
    void Reaction();
    Task<> Fight();
    // False when the director refused.
    Task<bool> Begin();
    bool StartBattle();

    bool is_player_near = false, is_offered = false, is_fighting = false;
    Task<> creating;
    std::vector<int> l_enemy_ids;
};

}
