/*
 * Keeps a list of reserved enemy groups and creates a group's enemies only while its reservation
 * stands. The creating methods go through CreateReserved, which runs one ObjectGenerator method
 * and hands the resulting objects to the event. CreateFirstEnemy leaves the reservation in place
 * for CreateAfterSecondEnemy, which ends it, so a later retry with CreateAll needs a new Reserve
 * first.
 */
#include "game/battle/spawn/FreeBattleSpawns.h"

namespace solvane {

FreeBattleSpawns::FreeBattleSpawns(ObjectGenerator& in_generator) : generator(&in_generator) {}

void FreeBattleSpawns::Reserve(FreeBattleEventModel model) {
    log::Info("/////フリーバトル敵登録：{}", model.enemy_ids.at(0));
    if (FindReservation(model.generate_id)) return;
    generator->Remember({model.generate_id, model.create_pos_id, model.owner});
    free_battle_models.push_back(std::move(model));
}

// Drops reservations whose owner is gone before it searches, so that a stale one can't block a new
// Reserve with the same id. The returned pointer is valid only until `free_battle_models` changes.
const FreeBattleEventModel* FreeBattleSpawns::FindReservation(int generate_id) {
    std::erase_if(free_battle_models, [](auto& model) { return !model.owner; });
    const auto found = std::ranges::find(free_battle_models, generate_id, &FreeBattleEventModel::generate_id);
    return found == free_battle_models.end() ? nullptr : &*found;
}

void FreeBattleSpawns::EndReservation(int generate_id) {
    std::erase_if(free_battle_models, [&](auto& model) { return model.generate_id == generate_id; });
}

Task<> FreeBattleSpawns::CreateReserved(ObjectGenerator::Slot slot, Create create, Created created) {
    const FreeBattleEventModel* reserved = FindReservation(slot.generate_id);
    if (!reserved) co_return;
    // A copy, because the list can change while the creation below is suspended.
    const FreeBattleEventModel model = *reserved;
    slot.owner = model.owner;
    co_await (*generator.*create)(slot, model.load_end_event, false, model.enemy_dead_action);
    if (model.free_battle_event)
        model.free_battle_event->SetEnemyObject((*generator.*created)(slot.generate_id));
}

// Not a coroutine: the position is stored as soon as this is called, even before the task is
// awaited.
Task<> FreeBattleSpawns::CreateFirstEnemy(int generate_id, int position_id) {
    free_battle_positions[generate_id] = position_id;
    return CreateReserved({.generate_id = generate_id, .create_pos_id = position_id},
                          &ObjectGenerator::CreateFirstEnemyObject, &ObjectGenerator::GetCreatedFirstObject);
}

Task<> FreeBattleSpawns::CreateAfterSecondEnemy(int generate_id, int position_id) {
    co_await CreateReserved({.generate_id = generate_id, .create_pos_id = position_id},
                            &ObjectGenerator::CreateAfterSecondObject,
                            &ObjectGenerator::GetCreatedAfterSecondObject);
    EndReservation(generate_id);
}

Task<> FreeBattleSpawns::CreateAll(int generate_id) {
    co_await CreateReserved({.generate_id = generate_id, .create_pos_id = free_battle_positions[generate_id]},
                            &ObjectGenerator::CreateObject, &ObjectGenerator::GetCreatedObject);
    EndReservation(generate_id);
}

}
