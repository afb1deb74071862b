/*
 * Runs a timed battle in which opponents come in from a waiting list as places in the field become
 * free. CreateBattleContext splits the list into a first wave and a waiting rest, spawns the wave
 * and hands the rest to the context. From then on, Update calls in one opponent at a time, while
 * deaths lower the component's `kill_num`, which the context reads through `now_enemy_count`.
 */
#include "game/battle/flow/ArenaBattleContext.h"

#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

ArenaBattleContext::ArenaBattleContext(BattleSetup in_setup, DailyQuestBattleUI& in_ui, float in_time,
                                       Opponents in_opponents)
    : TimeLimitBattleContext(std::move(in_setup), in_ui.object(), in_ui.timer_ui, in_ui.enemy_count_ui,
                             in_time),
      opponents(std::move(in_opponents)) {
    // `in_opponents` has been moved from by now, so take the function from the member. It also
    // counts the opponents that still wait.
    in_ui.enemy_count_ui->SetNowEnemyCountFunc(opponents.now_enemy_count);
    in_ui.enemy_count_ui->EnemyCountUpdate();
}

void ArenaBattleContext::Update(float in_delta_time) {
    if (opponents.now_enemy_count() == 0) return;
    TimeLimitBattleContext::Update(in_delta_time);
    RefreshTargets();
    // The newcomer isn't a target while it is being created, so without IsComing, the next frame
    // would call in another. With a `pop_num_max` of 3 and five opponents, two wait at first; once
    // a death leaves two targets, the fourth opponent comes in.
    if (!IsComing() && !opponents.enemy_ids.empty() && target_list.size() < opponents.pop_num_max)
        creation = CreateEnemy();
}

Task<> ArenaBattleContext::CreateEnemy() {
    const int id = opponents.enemy_ids.front();
    opponents.enemy_ids.pop_front();
    co_await ObjectManager::instance()->object_generator->ClientCreateObject(opponents.slot, {id}, {}, true,
                                                                             opponents.enemy_dead_action);
    // The battle may have ended during the spawn.
    if (is_over) co_return;
    TargetPlayer();
    for (const auto& enemy : Enemies())
        enemy->BattleStart();
    if (!enemy_group_ai()) co_return;
    enemy_group_ai()->ResetEnemyList();
    enemy_group_ai()->SendStateMachineMoveState();
}

void ArenaBattleContext::BattleEnd(BattleResult in_result) {
    // Update returns early once the count is 0, so show the final count here.
    if (in_result == BattleResult::Clear) enemy_count_ui.ui->EnemyCountUpdate();
    TimeLimitBattleContext::BattleEnd(in_result);
}

// Starting the battle

Task<Own<BattleContext>> ArenaBattleContextComponent::CreateBattleContext(int in_generate_id) {
    const auto temp = GameDataAccessor::instance()->temp;
    temp->is_arena_battle_played = true;
    battle_move_anim_data.start = "Battle/Move/MoveStart";
    // At the battle's end, only a victory has an animation. After a defeat, or when the time is up, the lose
    // screen opens at once.
    battle_move_anim_data.lose = battle_move_anim_data.time_up = "";
    battle_move_anim_data.clearAnim = true;

    // The list ends at the first 0.
    std::vector<int> all = temp->arena_enemy_list;
    // For example, {12, 7, 0, 9} becomes {12, 7}. Without a 0, nothing is cut.
    all.erase(std::ranges::find(all, 0), all.end());
    all = KnownEnemies(std::move(all));
    if (all.empty()) throw Error("{}: the arena has no enemies", DebugName());
    // Count after the filtering: only a death lowers `kill_num`, so an id that never spawns would
    // keep IsEnd false.
    kill_num = int(all.size());
    const auto next = all.begin() + std::ptrdiff_t(std::min(pop_num_max, all.size()));
    ArenaBattleContext::Opponents opponents = {
        .slot = {in_generate_id, pos_group_id, &object()},
        .pop_num_max = pop_num_max,
        .enemy_ids = {next, all.end()},
        .enemy_dead_action = {this, &ArenaBattleContextComponent::EnemyDeadAction},
        .now_enemy_count = [self = Ref(this)] { return self->kill_num; }};

    const auto ui = co_await LoadBattleUI<DailyQuestBattleUI>(DailyQuestBattleUI::address);
    co_await Spawn(in_generate_id, false);
    co_await ObjectManager::instance()->object_generator->ClientCreateObject(
        opponents.slot, {all.begin(), next}, {}, true, opponents.enemy_dead_action);
    co_return Make<ArenaBattleContext>(
        MakeTimeLimitSetup(in_generate_id, "INFO_SUB_TITLE", "TIME_LIMIT_INFO"), *ui, time_count,
        std::move(opponents));
}

}
