/*
 * Decides victory and defeat in a co-op battle and records dead enemies. Both checks compute their
 * result afresh at each call, from the target list and the room's clock, while the dead count is
 * fed by the room's callback. The debug flags override these conditions until the next Init.
 */
#include "game/battle/rules/coop/MultiCoopChecks.h"

#include "game/battle/rules/BattleUtility.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane::Battle::BattleContext {

Task<> MultiCoopClearCheckComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    targets = in_context_data.As<ITargetEnemyList>();
    is_debug = false;
    co_return;
}

BattleResult MultiCoopClearCheckComponent::Result() {
    if (is_debug) return BattleResult::Clear;
    if (!MultiManager::instance()->GetRoom() || !targets) return BattleResult::None;
    // An empty list counts as a win and null entries are ignored, so the targets must be listed
    // before the first check.
    const bool isWon = std::ranges::none_of(
        targets->target_list, [](const auto& enemy) { return enemy && BattleUtility::IsAlive(*enemy); });
    return isWon ? BattleResult::Clear : BattleResult::None;
}

Task<> MultiCoopGameOverCheckComponent::Init(Ref<BattleContextDataBase>) {
    is_debug = false;
    co_return;
}

BattleResult MultiCoopGameOverCheckComponent::Result() {
    const auto room = MultiManager::instance()->GetRoom();
    // Before the timer starts, a value of 0 isn't a defeat.
    const bool isLost = is_debug || (room && room->is_timer_start && room->current_time_value <= 0);
    return isLost ? BattleResult::GameOver : BattleResult::None;
}

Task<> MultiCoopEnemyDeadCountComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    dead_count_data = in_context_data.As<IEnemyDeadCountData>();
    // AddEemyDeadCount doesn't check dead_count_data for null, so subscribe only if it exists.
    if (dead_count_data)
        MultiRoom::OfBattle().AddEemyDeadAction({this, &MultiCoopEnemyDeadCountComponent::AddEemyDeadCount});
    co_return;
}

void MultiCoopEnemyDeadCountComponent::AddEemyDeadCount(std::string in_enmey_user_id, int in_enemy_id,
                                                        glm::vec3) {
    dead_count_data->AddEnemyDeadId(std::move(in_enmey_user_id), in_enemy_id);
}

}
