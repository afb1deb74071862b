/*
 * Creates the group AI for the battle's enemy group, sets it up in Enter, updates it during play
 * and removes its object at the end. The co-op class gets its AI from another source and also
 * starts the fight for each wave. Enter and PlayableUpdate need the AI that Init created.
 */
#include "game/battle/rules/EnemyGroupAIComponent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/rules/coop/CoopWaves.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane::Battle::BattleContext {

Task<> EnemyGroupAIComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    // Removes the AI of an earlier Init, whose object would otherwise stay in the scene, and
    // leaves the pointer null if no new one is created.
    Remove();
    data = in_context_data;
    const auto shared = in_context_data.As<IEnemyGroupAI>();
    if (shared) shared->enemy_group_ai = enemy_group_ai = co_await CreateEnemyGroupAI();
    // Without a group AI each enemy acts on its own.
    ParticipateIf(bool(enemy_group_ai));
}

Task<Ref<EnemyGroupAI>> EnemyGroupAIComponent::CreateEnemyGroupAI() {
    return BattleManager::instance()->battle_data_assessor->GetEnemyGroupAI(data->battle_enemy_group_id);
}

Task<> EnemyGroupAIComponent::Enter() {
    enemy_group_ai->Initialize(*BattleManager::instance()->battle_data_assessor->GetEnemyGroupAISetting(
        data->battle_enemy_group_id, true));
    co_return;
}

void EnemyGroupAIComponent::PlayableUpdate(float in_delta_time) {
    enemy_group_ai->PlayableUpdate(in_delta_time);
}

Task<> EnemyGroupAIComponent::Exit() {
    Remove();
    co_return;
}

void EnemyGroupAIComponent::OnRemove() { Remove(); }

void EnemyGroupAIComponent::Remove() {
    if (enemy_group_ai) SceneObject::Remove(&enemy_group_ai->object());
    enemy_group_ai = nullptr;
}

Task<Ref<EnemyGroupAI>> MultiCoopEnemyGroupAIComponent::CreateEnemyGroupAI() {
    return BattleManager::instance()->battle_data_assessor->GetMultiPlayEnemyGroupAI(
        data->battle_enemy_group_id);
}

Task<> MultiCoopEnemyGroupAIComponent::Enter() {
    // The AI must be initialized before a wave's fight starts with it.
    co_await EnemyGroupAIComponent::Enter();
    MultiRoom::OfBattle().AddNextWaveStartAction(
        {this, &MultiCoopEnemyGroupAIComponent::NextWaveBattleStart});
    // Starts the present wave directly, as the action is meant for the waves that follow.
    NextWaveBattleStart(0);
}

void MultiCoopEnemyGroupAIComponent::NextWaveBattleStart(float) {
    // The AI is null once Exit has removed it.
    if (enemy_group_ai) CoopWaves::StartFight(*enemy_group_ai, data->battle_enemy_group_id);
}

}
