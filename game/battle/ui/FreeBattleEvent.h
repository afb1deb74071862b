#pragma once

#include "engine/core/Event.h"
#include "game/data/MasterTable.h"
#include "game/world/PawnObject.h"

namespace solvane {

class EnemyController;
struct EnemyDataMasterData;

// Runs when an enemy dies.
using EnemyDeadAction = Callback<MasterRow<EnemyDataMasterData>, Ref<EnemyController>>;

// A place in the free field where enemies wait for a fight.
class FreeBattleEvent : public Behaviour {
public:
    std::vector<Ref<PawnObject>> enemy_list;

    void SetEnemyObject(const std::vector<Ref<FieldObject>>& in_objects) {
        for (auto& object : in_objects)
            if (auto pawn = object.As<PawnObject>()) enemy_list.push_back(pawn);
    }
};

// Keeps a fight for such a place until the player comes.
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

}
