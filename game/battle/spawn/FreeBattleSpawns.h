#pragma once

#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

// The reserved spots of free battles. One enemy stands there at first, and the rest come for the fight; a
// reservation ends with them.
class FreeBattleSpawns final : public Object {
public:
    explicit FreeBattleSpawns(ObjectGenerator& in_generator);

    void Reserve(FreeBattleEventModel model);
    Task<> CreateFirstEnemy(int generate_id, int position_id);
    Task<> CreateAfterSecondEnemy(int generate_id, int position_id);
    // All of them again, where they stood the first time.
    Task<> CreateAll(int generate_id);

private:
    // None when its place is gone.
    const FreeBattleEventModel* FindReservation(int generate_id);
    void EndReservation(int generate_id);
    using Create = Task<> (ObjectGenerator::*)(ObjectGenerator::Slot, Callback<>, bool, EnemyDeadAction);
    using Created = std::vector<Ref<FieldObject>> (ObjectGenerator::*)(int) const;
    // Fills the slot if it is reserved, and hands its place what was created.
    Task<> CreateReserved(ObjectGenerator::Slot slot, Create create, Created created);

    Ref<ObjectGenerator> generator;
    std::vector<FreeBattleEventModel> free_battle_models;
    // The position groups, for when they are fought again.
    std::map<int, int> free_battle_positions;
};

}
