/*
 * Runs a battle against the clock in which removed enemies are replaced until the timer is up. The
 * component reads the stage, loads the UI, sorts the enemies into a normal and a boss rotation and
 * spawns the first wave. It then moves both rotations into the context, which counts the enemies
 * every frame and spawns what is missing. Deaths are reported to the component, not to the
 * context: EnemyDeadAction counts the kill and adds points and time. The two sides meet in the
 * timer, which the component extends and the context checks.
 */
#include "game/battle/flow/MarathonEventBattleContext.h"

#include "engine/core/Ranges.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

// `next` is kept between calls, so each call goes on where the last one stopped. With the ids 7,
// 8, 9 and `next` at 2, a count of 2 returns 9 and 7 and leaves `next` at 1. An empty list gives
// an empty result and never reaches the modulo by its size.
std::vector<int> MarathonEventBattleContext::Rotation::CreateObjectIds(int in_count) {
    std::vector<int> ids;
    for (; in_count > 0 && !enemy_ids.empty(); --in_count) {
        ids.push_back(enemy_ids[next]);
        next = (next + 1) % enemy_ids.size();
    }
    return ids;
}

MarathonEventBattleContext::MarathonEventBattleContext(BattleSetup in_setup, EventQuestBattleUI& in_ui,
                                                       float in_time, Opponents in_opponents)
    : TimeLimitBattleContext(std::move(in_setup), in_ui.object(), in_ui.timer_ui, in_ui.enemy_count_ui,
                             in_time),
      opponents(std::move(in_opponents)) {}

// No slow motion for last hits while the player fights against the clock.
Task<> MarathonEventBattleContext::Enter() {
    BattleManager::instance()->not_last_hit_stop = true;
    return TimeLimitBattleContext::Enter();
}

void MarathonEventBattleContext::Exit() {
    // Undoes what Enter set. The flag lives in the shared BattleManager, not in this battle.
    BattleManager::instance()->not_last_hit_stop = false;
    TimeLimitBattleContext::Exit();
}

// Only the clock ends this battle. An empty field doesn't, because Update fills it again.
bool MarathonEventBattleContext::IsEnd() { return timer_ui->IsTimeUp(); }

void MarathonEventBattleContext::Update(float in_delta_time) {
    TimeLimitBattleContext::Update(in_delta_time);
    // Only one spawn runs at a time. Enemies that are still loading may not be in `target_list`
    // yet, so counting now could fill the same gap twice.
    if (creation && !creation.IsDone()) return;
    RefreshTargets();
    if (auto ids = MissingEnemies(); !ids.empty()) creation = CreateEnemy(std::move(ids));
}

// Bosses go first: when none is left, the whole boss wave is returned and normal enemies wait for
// a later call. Otherwise at most one normal enemy is returned. With `pop_num_max` 5 and 6
// targets, 2 of them bosses, there are 4 normal enemies, so one more comes; with 7 targets, none
// does.
std::vector<int> MarathonEventBattleContext::MissingEnemies() {
    const int bosses = int(std::ranges::count_if(target_list, [this](const auto& target) {
        return Contains(opponents.boss.enemy_ids, target->field_object_parameter->id);
    }));
    if (bosses == 0 && !opponents.boss.enemy_ids.empty())
        return opponents.boss.CreateObjectIds(opponents.boss_pop_num_max);
    return opponents.normal.CreateObjectIds(int(target_list.size()) - bosses < opponents.pop_num_max ? 1 : 0);
}

// Called once per spawn, so all bosses of a wave share one group. The index only grows and the
// modulo wraps it: with three groups, the spawns use entries 0, 1, 2 and then 0 again.
int MarathonEventBattleContext::GetPosGroupId() {
    const auto& groups = opponents.pos_group_id_list;
    return groups.empty() ? opponents.slot.create_pos_id : groups[pos_group_id_index++ % groups.size()];
}

// `ids` is taken by value because the task goes on after Update has returned.
Task<> MarathonEventBattleContext::CreateEnemy(std::vector<int> ids) {
    // Change a copy, since `opponents.slot` must keep its own position as the fallback for
    // GetPosGroupId.
    ObjectGenerator::Slot slot = opponents.slot;
    slot.create_pos_id = GetPosGroupId();
    const auto generator = ObjectManager::instance()->object_generator;
    // Remember who was there before the wait. This is how the cleanup below tells the new enemies
    // from the older ones of the same group.
    const auto others = generator->GetCreatedObject(slot.generate_id);
    co_await generator->ClientCreateObject(slot, ids, {}, true, opponents.enemy_dead_action);
    if (!is_over) co_return co_await BattleManager::instance()->RepeatBattle();
    // The battle ended while these enemies were loading, so remove them.
    for (const auto& enemy : generator->GetCreatedObject(slot.generate_id))
        if (!Contains(others, enemy)) generator->DestroyObject(enemy);
}

// Starting the battle

MarathonEventBattleContextComponent::Opponents
MarathonEventBattleContextComponent::GetOpponents(int boss_limit) const {
    Opponents opponents;
    opponents.pos_group_id_list = add_pos_group_id_list;
    opponents.pop_num_max =
        GameDataAccessor::instance()->system->event_marathon_parameter.appearingEnemyCount;
    opponents.boss_pop_num_max = boss_limit;
    auto rows = MasterDataAccessor::instance()->GetEventEnemyPointMasterDatas(point_group_id);
    // The rotations spawn enemies in the order of this index.
    rows.SortBy<&EventEnemyPointMasterData::index>();
    // The point table may list an enemy several times. The first row decides whether the enemy is a boss.
    std::map<int, bool> is_boss;
    for (const auto& row : rows) {
        // `emplace` keeps the first entry, so an enemy listed first as a boss and later as a
        // normal one goes to the boss list both times. MissingEnemies recognises bosses by id
        // alone and would miscount an id that is in both lists. With a boss limit of 0 the boss
        // list must stay empty, or MissingEnemies would keep asking for a wave of 0 bosses and
        // never replace normal enemies.
        const bool comes_as_boss =
            is_boss.emplace(row->enemyId, boss_limit > 0 && row->enemyType == 1).first->second;
        (comes_as_boss ? opponents.boss : opponents.normal).enemy_ids.push_back(row->enemyId);
    }
    for (auto* rotation : {&opponents.normal, &opponents.boss})
        rotation->enemy_ids = KnownEnemies(std::move(rotation->enemy_ids));
    return opponents;
}

Task<Own<BattleContext>> MarathonEventBattleContextComponent::CreateBattleContext(int in_generate_id) {
    battle_move_anim_data.start = "Battle/Move/MoveStart";
    battle_move_anim_data.lose = "Battle/Move/MoveLose";
    const auto temp = GameDataAccessor::instance()->temp;
    const int quest_id = temp->battle_event_data.at(1);
    const auto stage = MasterDataAccessor::instance()->GetBattleEventQuestMasterData(quest_id);
    if (!stage) throw Error("{}: there is no stage {}", DebugName(), quest_id);
    // A time limit of 0 in the stage keeps the component's own `time_count`.
    if (stage->timeLimit != 0) time_count = float(stage->timeLimit);
    // Set this before GetOpponents, which reads the enemies of this point group. EnemyDeadAction
    // uses it too.
    point_group_id = stage->eventEnemyPointGroupId;
    kill_num = 0;
    temp->battle_event_enemy_kill_list.clear();

    // The UI must be there before the first enemies are, because EnemyDeadAction writes to it.
    ui = co_await LoadBattleUI<EventQuestBattleUI>("EventQuestBattleUI");
    ui->event_point_ui->SetEventPoint(0);
    ui->enemy_count_ui->SetNowEnemyCountFunc([self = Ref(this)] { return self->kill_num; });
    Opponents opponents = GetOpponents(stage->bossLimit);
    opponents.slot = {in_generate_id, pos_group_id, &object()};
    opponents.enemy_dead_action = {this, &MarathonEventBattleContextComponent::EnemyDeadAction};
    // This also advances the rotations that the context receives later. With four normal enemies
    // and `pop_num_max` 3, the first wave takes the first three and the first replacement is the
    // fourth.
    std::vector<int> first = opponents.normal.CreateObjectIds(opponents.pop_num_max);
    std::ranges::copy(opponents.boss.CreateObjectIds(opponents.boss_pop_num_max), std::back_inserter(first));
    if (first.empty()) throw Error("{}: the stage {} has no enemies", DebugName(), quest_id);
    co_await ObjectManager::instance()->object_generator->ClientCreateObject(opponents.slot, first, {}, true,
                                                                             opponents.enemy_dead_action);
    BattleSetup setup =
        MakeTimeLimitSetup(in_generate_id, "INFO_SUB_TITLE_BattleEvent", "TIME_LIMIT_INFO_BattleEvent");
    setup.battle_ui_data.end_menu_wg = false;
    co_return Make<MarathonEventBattleContext>(std::move(setup), *ui, time_count, std::move(opponents));
}

// Seconds to add for a defeated enemy: `own_time`, and a bonus when `kill_num` reaches certain numbers.
float MarathonEventBattleContextComponent::AdditionalTime(float own_time) const {
    // The bonus needs an exact match, so it is paid once, at that kill. If `own_time` is 3 and a
    // row gives 5 seconds at 10 kills, the tenth kill brings 8 seconds and the eleventh 3. Several
    // rows with the same count add up.
    for (const auto& row : MasterDataAccessor::instance()->GetMarathonEventAdditionalTimeMasterDatas(
             GameDataAccessor::instance()->game->quest_id))
        if (row->enemyCount == kill_num) own_time += float(row->additionalTime);
    return own_time;
}

void MarathonEventBattleContextComponent::EnemyDeadAction(MasterRow<EnemyDataMasterData> in_enemy,
                                                          Ref<EnemyController> in_controller) {
    // Count first: AdditionalTime compares the new number, which includes this enemy.
    ++kill_num;
    GameDataAccessor::instance()->temp->battle_event_enemy_kill_list.push_back(in_enemy->enemy_id);
    // An enemy without a row brings no points and no time of its own, but it still counts as a
    // kill and can still trigger the bonus.
    const auto row =
        MasterDataAccessor::instance()->GetEventEnemyPointMasterData(point_group_id, in_enemy->enemy_id);
    if (const float won = AdditionalTime(row ? float(row->additionalTime) : 0); won > 0) {
        // Several enemies may die in the same frame, so add up their extra time in `timer_ui`.
        ui->timer_ui->SetAdditionalTimerCount(ui->timer_ui->GetAdditionalTimerCount() + won);
        // Show the player how many seconds this enemy's death adds to the time limit.
        ui->recovery_timer_ui->SetAdditionalTimerCount(won);
        ui->recovery_timer_ui->PlayEndDisable();
    }
    const int points = row ? row->point : 0;
    ui->event_point_ui->AddEventPoint(points);
    ShowPoints(points, &in_controller->GetOwner()->object()).Forget();
}

// Static, with everything passed as arguments, so the task that nobody waits for doesn't depend on
// the component.
Task<> MarathonEventBattleContextComponent::ShowPoints(int points, Ref<SceneObject> enemy) {
    constexpr float seconds = 1;
    const auto shown =
        co_await WorldLabels()->CreateFollwingUI("UI/EnemyEventPoint", enemy, {0, 1.8f, 0}, seconds);
    if (shown) shown->created_object->GetRequired<EnemyEventPointUI>().SetEventPoint(points);
}

}
