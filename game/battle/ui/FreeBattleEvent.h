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

// A battle whose enemies are spawned in two steps: the first enemy when the player comes near, the others
// when the battle begins.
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

// A place where the player can fight enemies in free mode. One enemy appears when the player comes within
// `spawn_range`. Within `talk_range` the player can start the battle. The other enemies appear when the
// battle starts.
class FreeBattleEvent : public Behaviour {
public:
    // Set by the field. `generate_id` selects the enemies in the server's list, and `enemy_position_id` the
    // spawn points at which the enemies appear. The ranges are in metres.
    int generate_id = 0, enemy_position_id = 0;
    float spawn_range = 5, talk_range = 5;
    Ref<SphereCollider> generated_collider;

    std::vector<Ref<PawnObject>> enemy_list;
    void SetEnemyObject(const std::vector<Ref<FieldObject>>& in_objects);

protected:
    void OnStart() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    // Offers the battle while the player is near, and withdraws the offer otherwise.
    void OnFrame() override;
    void OnRemove() override { Withdraw(); }

private:
    Task<> CreateObject();
    void Reserve();
    // Makes the spawned enemies either targets with HP gauges, or neutral field objects.
    void MakeHostile(bool is_hostile);
    void Offer();
    void Withdraw();
    void Reaction();
    Task<> Fight();
    // False if BattleManager has refused the battle.
    Task<bool> Begin();
    bool StartBattle();

    bool is_player_near = false, is_offered = false, is_fighting = false;
    Task<> creation_task;
    std::vector<int> l_enemy_ids;
};

}
