/*
 * Creates the first wave and keeps the list of targets up to date. The host leads the wave and the
 * other clients follow it, while EnemyDead takes each reported enemy out of the list.
 */
#include "game/battle/rules/coop/MultiCoopCreateEnemyComponent.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane::Battle::BattleContext {

Task<> MultiCoopCreateEnemyComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    MultiRoom& room = MultiRoom::OfBattle();
    waves = Make<CoopWaves>(in_context_data, CoopWaves::Targets::Bosses);
    targets = in_context_data.As<ITargetEnemyList>();
    // Subscribe before the wave is created, so that no reported death of its enemies is missed.
    room.AddEemyDeadAction({this, &MultiCoopCreateEnemyComponent::EnemyDead});
    return room.HasStateAuthority() ? waves->Lead(CoopWaves::first_wave) : waves->FollowFirst();
}

void MultiCoopCreateEnemyComponent::EnemyDead(std::string in_enemy_user_id, int, glm::vec3) {
    if (!targets) return;
    std::erase_if(targets->target_list, [&](const auto& enemy) {
        return !enemy || enemy->GetBattleParameter()->user_id == in_enemy_user_id;
    });
}

}
