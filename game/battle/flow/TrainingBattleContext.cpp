/*
 * Keeps a practice fight going against the targets that the caller adds to target_list. Enemies
 * reads that list anew on each call, so additions count at once. They are sent into the fight by
 * ReStart, which the caller has to call after adding them during a battle.
 */
#include "game/battle/flow/TrainingBattleContext.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"

namespace solvane {

TrainingBattleContext::TrainingBattleContext(BattleSetup in_setup) : BattleContext(std::move(in_setup)) {
    battle_safety_data_list = {{BattleSafetyConditions(), ObjectGroup::Player, 1}};
}

std::vector<Ref<BattleController>> TrainingBattleContext::Enemies() const {
    std::vector<Ref<BattleController>> enemies;
    // Entries that are null or have no BattleController are skipped but stay in the list.
    for (const auto& target : target_list)
        if (auto fighter = target ? target->GetController<BattleController>() : nullptr)
            enemies.push_back(fighter);
    return enemies;
}

void TrainingBattleContext::ReStart() {
    BattleManager::instance()->is_last_hit_stop = false;
    TargetPlayer();
    // Enemies that already fight are left alone, so repeated calls don't start them twice.
    for (const auto& enemy : Enemies())
        if (!enemy->IsBattle()) enemy->BattleStart();
    if (enemy_group_ai_) enemy_group_ai_->ResetEnemyList();
}

void TrainingBattleContext::Update(float in_delta_time) {
    if (enemy_group_ai_) enemy_group_ai_->PlayableUpdate(in_delta_time);
}

void TrainingBattleContext::DebugBattleEnd() {
    for (const auto& enemy : LivingEnemies())
        Kill(*enemy);
}

}
