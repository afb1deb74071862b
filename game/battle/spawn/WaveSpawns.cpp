/*
 * Creates the enemies of wave battles one at a time and scales their stats by the number of waves
 * created so far. Begin and Repeat both lead to CreateWave, which finds the enemy group in the
 * field's data, lets the factory make the pawn, sets its stats and hands it to the generator. The
 * count runs on from one wave battle to the next, so the limit is stored as a total.
 */
#include "game/battle/spawn/WaveSpawns.h"

#include "game/data/BattleStatus.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/TempParameters.h"
#include "game/platform/BattlePower.h"

namespace solvane {

WaveSpawns::WaveSpawns(ObjectGenerator& in_generator, EnemyFactory& in_factory)
    : generator(&in_generator), factory(&in_factory) {}

Task<> WaveSpawns::Begin(ObjectGenerator::Slot slot, int in_max_wave, float in_magnification,
                         Callback<> load_end_event, bool is_search) {
    wave_slot = slot;
    // If 3 waves exist already and `in_max_wave` is 5, the limit becomes 8, which leaves room for
    // five more.
    max_wave = create_count + in_max_wave;
    magnification = in_magnification;
    return CreateWave(slot, load_end_event, is_search);
}

Task<> WaveSpawns::Repeat(Callback<> load_end_event) {
    const TempParameters& temp = *GameDataAccessor::instance()->temp;
    const ObjectGenerator::Slot last = {temp.before_battle_generate_id, temp.before_battle_pos_id,
                                        temp.before_battle_owner};
    // A wave battle uses `wave_slot`, because `last` changes whenever other enemies are created.
    const bool isWaveBattle = create_count < max_wave && wave_slot.owner;
    return CreateWave(isWaveBattle ? wave_slot : last, load_end_event, true);
}

Task<> WaveSpawns::CreateWave(ObjectGenerator::Slot slot, Callback<> load_end_event, bool is_search) {
    slot.StoreForRepeat();
    auto& records = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
    const auto record = std::ranges::find(records, slot.generate_id, &ClientAPI::EnemyDataAPI::generateId);
    if (record == records.end()) co_return;
    const int enemy_id = record->enemyIds.at(0);
    const auto place = ObjectGenerator::GetCreatedPosition(
        generator->SetCreatedPositionList(slot.create_pos_id), 0, slot.owner->transform.Position());
    const EnemyFactory::Enemy enemy = co_await factory->CreateEnemyPawn({.generate_id = slot.generate_id,
                                                                         .enemy_id = enemy_id,
                                                                         .position = place.pos,
                                                                         .rotation = place.rot,
                                                                         .start_alpha = 0});
    if (!enemy.controller) co_return;
    // Strength() is read before the count goes up. With a magnification of 0.1, the first enemy
    // gets factor 1 and the third gets 1.2.
    if (create_count == 0) base_status = enemy.status;
    co_await factory->SetBattleData(enemy, slot.generate_id,
                                    SystemUtility::GetEnemyStatus(*base_status, Strength()));
    // Counted only once the enemy exists, so a failed creation neither uses up a wave nor makes
    // the next enemy stronger.
    ++create_count;
    auto& next = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas.at(0).enemyIds;
    if (auto fought = std::ranges::find(next, enemy_id); fought != next.end()) next.erase(fought);
    generator->AddObject(slot.generate_id, enemy.pawn);
    enemy.controller->SetSearchColliderAcctive(is_search);
    load_end_event();
}

}
