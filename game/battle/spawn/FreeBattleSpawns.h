#pragma once

#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

// The spawn slots that are reserved for free battles. Before the battle, such a slot has only one enemy. When
// the battle begins, the slot's other enemies appear, and the slot is no longer reserved.
class FreeBattleSpawns final : public Object {
public:
    explicit FreeBattleSpawns(ObjectGenerator& in_generator);

    void Reserve(FreeBattleEventModel model);
    Task<> CreateFirstEnemy(int generate_id, int position_id);
    Task<> CreateAfterSecondEnemy(int generate_id, int position_id);
    // Creates all enemies again for a retry, at the same spawn points as before.
    Task<> CreateAll(int generate_id);

private:
    // Returns null if the slot isn't reserved, or if the object that reserved the slot is gone.
    const FreeBattleEventModel* FindReservation(int generate_id);
    void EndReservation(int generate_id);
    using Create = Task<> (ObjectGenerator::*)(ObjectGenerator::Slot, Callback<>, bool, EnemyDeadAction);
    using Created = std::vector<Ref<FieldObject>> (ObjectGenerator::*)(int) const;
    // If the slot is reserved, creates its enemies and passes them to the FreeBattleEvent that reserved it.
    Task<> CreateReserved(ObjectGenerator::Slot slot, Create create, Created created);

    Ref<ObjectGenerator> generator;
    std::vector<FreeBattleEventModel> free_battle_models;
    // For each spawn slot (by its generate id), the id of its group of spawn points. CreateAll needs it for a
    // retry.
    std::map<int, int> free_battle_positions;
};

}
