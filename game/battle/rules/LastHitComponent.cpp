/*
 * Decides whether an enemy's death is staged, and tells the caller through a callback when it is
 * over. The rule has no flags, so only Init is called by the battle; PlayLastHit is reached
 * through last_hit_ref.
 */
#include "game/battle/rules/LastHitComponent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"

namespace solvane::Battle::BattleContext {

Task<> LastHitComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    group = in_context_data.As<IEnemyGroupAI>();
    if (auto reference = in_context_data.As<ILastHitComponentReference>()) reference->last_hit_ref = this;
    co_return;
}

void LastHitComponent::PlayLastHit(IEventBattleEnd::LastHit in_last_hit, bool is_last_enemy,
                                   Callback<bool> in_end_acion) {
    // Done for every last hit, also for those that aren't staged.
    if (group && group->enemy_group_ai)
        BattleManager::instance()->CameraRigParameterChange(int(group->enemy_group_ai->enemy_list.size()));
    if (is_last_enemy || in_last_hit.enemy_type == EnemyController::EnemyType::Boss)
        Stage(std::move(in_last_hit), is_last_enemy, std::move(in_end_acion)).Forget();
    else
        in_end_acion(false);
}

Task<> LastHitComponent::Stage(IEventBattleEnd::LastHit last_hit, bool is_last_enemy,
                               Callback<bool> end_action) {
    co_await BattleManager::instance()->last_hit_direction->Stage(std::move(last_hit));
    // Called after the staging; a boss that dies before other enemies passes false.
    end_action(is_last_enemy);
}

}
