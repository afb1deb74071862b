/*
 * Runs a timed battle in one or more waves, using the enemy list that the server sent. The
 * component picks the enemy group, drops unknown enemies, loads the UI, spawns the enemies and
 * then creates the context. When no target is left, IsEnd either ends the battle or starts
 * NextWave. The task of that wave is kept in wave_creation, and until it is done IsEnd stays false
 * and Update does nothing.
 */
#include "game/battle/flow/TimeLimitEnemyCountBattleContext.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

TimeLimitEnemyCountBattleContext::TimeLimitEnemyCountBattleContext(BattleSetup in_setup,
                                                                   DailyQuestBattleUI& in_ui, float in_time,
                                                                   int in_wave_max)
    : TimeLimitBattleContext(std::move(in_setup), in_ui.object(), in_ui.timer_ui, in_ui.enemy_count_ui,
                             in_time),
      daily_quest_battle_ui(&in_ui), wave_max(in_wave_max) {
    // The UI gets a function instead of a list, so that it can fetch the targets anew after a wave
    // change.
    in_ui.SetEnemyCount([rules = Ref(this)] { return rules->GetTargetlist(); }, wave_max);
}

void TimeLimitEnemyCountBattleContext::UpdateUI() {
    if (CurrentEnemyCount() > 0 && !IsPartyDead()) daily_quest_battle_ui->DailyQuestBattleUIUpdate();
}

void TimeLimitEnemyCountBattleContext::Update(float in_delta_time) {
    // Timer, counter and group AI all stand still while a wave loads, so loading costs the player
    // no time.
    if (!IsNextLoading()) TimeLimitBattleContext::Update(in_delta_time);
}

bool TimeLimitEnemyCountBattleContext::IsEnd() {
    // No targets may be left while the next wave loads; without the first check, another wave
    // would be started then.
    if (IsNextLoading() || GetTargetCount() > 0) return false;
    // With wave_max 3, clearing waves 1 and 2 starts the next one and clearing wave 3 ends the
    // battle. With 0, the first clear ends it, as wave_now starts at 1.
    if (wave_now >= wave_max) return true;
    wave_creation = NextWave();
    return false;
}

Task<> TimeLimitEnemyCountBattleContext::NextWave() {
    ++wave_now;
    log::Info("next wave = {}/{}", wave_now, wave_max);
    co_await ObjectManager::instance()->object_generator->RepeatCreateObject({});
    // The battle may have ended during the spawning; it must not be resumed then.
    if (is_over) co_return;
    RefreshTargets();
    co_await BattleManager::instance()->RepeatBattle();
}

void TimeLimitEnemyCountBattleContext::BattleEnd(BattleResult in_result) {
    // UpdateUI stops refreshing once no enemy is left, so the last kill has to be shown here.
    if (in_result == BattleResult::Clear) daily_quest_battle_ui->SetEnemyCount(0);
    TimeLimitBattleContext::BattleEnd(in_result);
}

// Starting the battle

Task<Own<BattleContext>> TimeLimitBattleContextComponent::CreateBattleContext(int) {
    battle_move_anim_data.start = "Battle/Move/MoveStart";
    battle_move_anim_data.lose = "Battle/Move/MoveLose";
    battle_move_anim_data.time_up = "Battle/Move/MoveTimeUp";
    auto& groups = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
    if (groups.empty()) throw Error("{}: the server has sent no enemies for this field", DebugName());
    // Move this battle's enemy group to the front of the list, because WaveSpawns removes the spawned enemies
    // from the first group. The list may also contain a group for another quest in the same field.
    const auto own = std::ranges::find(groups, generate_id, &ClientAPI::EnemyDataAPI::generateId);
    // With generate_id 9, the groups 5, 7, 9 become 9, 5, 7. If none matches, the first group is
    // used, which is why the id is read from the front afterwards.
    if (own != groups.end()) std::rotate(groups.begin(), own, own + 1);
    const int id = groups.front().generateId;
    std::vector<int>& enemy_ids = groups.front().enemyIds;
    // Written back through the reference, so the shared list loses the unknown enemies too and
    // wave_max below doesn't count them.
    enemy_ids = KnownEnemies(std::move(enemy_ids));
    const int wave_max = wave_flag ? int(enemy_ids.size()) : 0;
    const auto ui = co_await LoadBattleUI<DailyQuestBattleUI>(DailyQuestBattleUI::address);
    if (wave_flag)
        co_await ObjectManager::instance()->object_generator->CreateWaveObject(
            {id, pos_group_id, &object()}, wave_max, magnification, {}, false);
    else
        co_await Spawn(id, false);
    BattleSetup setup = MakeTimeLimitSetup(id, "INFO_SUB_TITLE", "TIME_LIMIT_INFO");
    setup.battle_ui_data.end_menu_wg = false;
    co_return Make<TimeLimitEnemyCountBattleContext>(std::move(setup), *ui, time_count, wave_max);
}

}
