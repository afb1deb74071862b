#pragma once

#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

// Creates the enemies of free battles (see FreeBattleEvent). The first enemy of a group appears before the
// battle, and the others when the battle begins.
class FreeBattleSpawns final : public Object {
public:
    explicit FreeBattleSpawns(ObjectGenerator& in_generator);

    // Reserves the enemy group `model.generate_id` for `model.free_battle_event`. The functions below only
    // create enemies of reserved groups. CreateAfterSecondEnemy and CreateAll end the group's reservation.
    void Reserve(FreeBattleEventModel model);
    Task<> CreateFirstEnemy(int generate_id, int position_id);
    Task<> CreateAfterSecondEnemy(int generate_id, int position_id);
    // Creates all enemies of the group again for a retry, at the same spawn points as before.
    Task<> CreateAll(int generate_id);

private:
    // Returns null if no FreeBattleEvent has reserved the enemy group `generate_id`, or if that event's
    // object is gone.
    const FreeBattleEventModel* FindReservation(int generate_id);
    void EndReservation(int generate_id);
    using Create = Task<> (ObjectGenerator::*)(ObjectGenerator::Slot, Callback<>, bool, EnemyDeadAction);
    using Created = std::vector<Ref<FieldObject>> (ObjectGenerator::*)(int) const;
    // If a FreeBattleEvent has reserved the enemy group `slot.generate_id`, creates enemies of this group and
    // passes them to the event. Otherwise does nothing.
    Task<> CreateReserved(ObjectGenerator::Slot slot, Create create, Created created);

    Ref<ObjectGenerator> generator;
    std::vector<FreeBattleEventModel> free_battle_models;
    // Maps the `generate_id` of an enemy group to the `position_id` of its spawn points, so that CreateAll
    // can use the same spawn points for a retry.
    std::map<int, int> free_battle_positions;
};

}
