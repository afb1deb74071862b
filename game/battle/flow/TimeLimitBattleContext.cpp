/*
 * Adds a countdown and an enemy counter to a group battle, and gives the components that start
 * such battles their common settings. The constructor fills and shows both displays, and Update
 * keeps them current and drives the group AI. Once the timer has run out, IsGameOver is true, and
 * the same test selects the closing animation.
 */
#include "game/battle/flow/TimeLimitBattleContext.h"

#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/ui/EnemyCountUI.h"
#include "game/battle/ui/TimerUI.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

TimeLimitBattleContext::TimeLimitBattleContext(BattleSetup in_setup, SceneObject& in_ui,
                                               const Ref<TimerUI>& in_timer_ui,
                                               const Ref<EnemyCountUI>& in_enemy_count_ui, float in_time)
    : GroupBattleContext(std::move(in_setup)), timer_ui(in_timer_ui) {
    battle_ui = &in_ui;
    // Both UI references must be non-null: they are dereferenced here and again in UpdateUI
    // without a check.
    timer_ui->SetTimerCount(in_time, {});
    timer_ui->object().SetActive(true);
    enemy_count_ui.SetUI(in_enemy_count_ui);
    in_enemy_count_ui->object().SetActive(true);
}

void TimeLimitBattleContext::UpdateUI() {
    timer_ui->TimerUpdate();
    enemy_count_ui.ui->EnemyCountUpdate();
}

void TimeLimitBattleContext::Update(float in_delta_time) {
    // A timer pause holds back only the displays; the group AI below is still updated.
    if (!is_timer_pause) UpdateUI();
    if (enemy_group_ai()) enemy_group_ai()->PlayableUpdate(in_delta_time);
}

bool TimeLimitBattleContext::IsGameOver() { return timer_ui->IsTimeUp(); }

void TimeLimitBattleContext::CreateBattleLoseAnim(Callback<> in_end_action) {
    // Only the timer decides, so a party that falls when the time is already up gets the time-up
    // animation too.
    if (IsGameOver())
        CreateBattleTimeUpAnim(std::move(in_end_action));
    else
        GroupBattleContext::CreateBattleLoseAnim(std::move(in_end_action));
}

BattleSetup TimeLimitStarter::MakeTimeLimitSetup(int in_generate_id, std::string in_sub_title,
                                                 std::string in_body) const {
    BattleSetup setup = MakeSetup(in_generate_id);
    setup.battle_ui_data.pause_menu_addressable_name = "DailySubMenu";
    setup.battle_ui_data.info_data = {.addressable_name = "DailyInfoPopUp",
                                      .title = {"System", "INFORMATION"},
                                      .sub_title = {"Battle", std::move(in_sub_title)},
                                      .body = {"Battle", std::move(in_body)},
                                      .button = {"System", "CLOSE"}};
    return setup;
}

std::vector<int> TimeLimitStarter::KnownEnemies(std::vector<int> in_enemy_ids) const {
    // Order and duplicates are kept: if 9 is unknown, {4, 9, 4} becomes {4, 4} and 9 is logged.
    std::erase_if(in_enemy_ids, [this](int id) {
        const bool is_known = bool(MasterDataAccessor::instance()->GetEnemyData(id));
        if (!is_known) log::Error("{}: there is no enemy {}", DebugName(), id);
        return !is_known;
    });
    return in_enemy_ids;
}

}
