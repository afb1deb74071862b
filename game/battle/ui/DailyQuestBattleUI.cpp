/*
 * Keeps the timer and the enemy count hidden until a setter shows them. The count is stored as a
 * function, which the update for each frame evaluates again, while a number set directly stays
 * until the next call.
 */
#include "game/battle/ui/DailyQuestBattleUI.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

void DailyQuestBattleUI::OnCreate() {
    timer_ui->object().SetActive(false);
    enemy_count_ui->object().SetActive(false);
    const auto hud = PlayerUI::instance();
    const int quest = GameDataAccessor::instance()->game->quest_id;
    // Outside of daily quests the HUD keeps its buttons.
    if (!hud || !MasterDataAccessor::instance()->GetDailyQuestMaster(quest)) return;
    hud->SetHomeButtonActive(false);
    hud->SetMiniMapButtonActive(false);
}

void DailyQuestBattleUI::SetTimer(float in_time, Callback<> in_time_up_action) {
    timer_ui->SetTimerCount(in_time, std::move(in_time_up_action));
    timer_ui->object().SetActive(true);
}

void DailyQuestBattleUI::SetEnemyCount(std::function<Enemies()> in_enemies, int in_wave_count) {
    enemy_count = [in_enemies, in_wave_count] {
        const auto& groups = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
        // Counts from the field data and ignores `in_enemies`: three ids in the first group give
        // 4, and no group gives 0.
        if (in_wave_count != 0) return groups.empty() ? 0 : int(groups.front().enemyIds.size()) + 1;
        const Enemies enemies = in_enemies ? in_enemies() : Enemies();
        // References that have become null don't count.
        return int(std::ranges::count_if(enemies, [](const auto& enemy) { return bool(enemy); }));
    };
    // Show the number already during the opening of the battle.
    SetEnemyCount(enemy_count());
    enemy_count_ui->object().SetActive(true);
}

void DailyQuestBattleUI::SetEnemyCount(int in_count) {
    enemy_count_ui->enemy_count = in_count;
    enemy_count_ui->CountTextUpdate();
}

void DailyQuestBattleUI::DailyQuestBattleUIUpdate() {
    if (timer_ui->object().IsActive()) timer_ui->TimerUpdate();
    if (!enemy_count) return;
    SetEnemyCount(enemy_count());
    // Hides the element at 0 and shows it again if the number rises.
    enemy_count_ui->object().SetActive(enemy_count_ui->enemy_count > 0);
}

}
