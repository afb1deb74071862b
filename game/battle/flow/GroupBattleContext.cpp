#include "game/battle/flow/GroupBattleContext.h"

#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

GroupBattleContext::GroupBattleContext(BattleSetup in_setup) : BattleContext(std::move(in_setup)) {
    RefreshTargets();
    if (target_list.empty())
        log::Error("指定された敵グループが存在しません。GroupBattleContextに渡した引数を確認してください。。 "
                   "battle_enemy_group_id -> {}",
                   GetBattleEnemyGroupId());
}

void GroupBattleContext::RefreshTargets() {
    target_list = ObjectManager::instance()->object_generator->GetCreatedObject(GetBattleEnemyGroupId());
}

int GroupBattleContext::GetTargetCount() const {
    return int(std::ranges::count_if(target_list, [](const auto& target) { return bool(target); }));
}

void GroupBattleContext::Update(float in_delta_time) {
    // IsLastEnemy returns true once all enemies are dead. Stop the timer then: the death animations must not
    // cost the player the victory.
    if (!IsLastEnemy()) BattleTimerUpdate();
    enemy_count_ui.SetCount(GetTargetCount());
    if (enemy_group_ai_) enemy_group_ai_->PlayableUpdate(in_delta_time);
}

bool GroupBattleContext::IsEnd() {
    return (battle_timer && battle_timer->Result() == BattleResult::Clear) || GetTargetCount() == 0;
}

bool GroupBattleContext::IsGameOver() {
    return battle_timer && battle_timer->Result() == BattleResult::GameOver;
}

void GroupBattleContext::BattleEnd(BattleResult in_result) {
    if (in_result == BattleResult::Clear) enemy_count_ui.SetCount(0);
    BattleContext::BattleEnd(in_result);
}

void GroupBattleContext::DebugBattleEnd() {
    for (const auto& enemy : LivingEnemies())
        Kill(*enemy);
}

}
