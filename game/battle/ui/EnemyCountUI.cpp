/*
 * Shows the count from a supplied function, or 0 without one, and its localized unit.
 */
#include "game/battle/ui/EnemyCountUI.h"

#include "game/core/LocalizeManager.h"

namespace solvane {

void EnemyCountUI::EnemyCountUpdate() {
    enemy_count = now_enemy_count ? now_enemy_count() : 0;
    CountTextUpdate();
}

Task<> EnemyCountUI::ShowUnit() {
    const std::string unit = co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(
        "DailyQuestMenu", "DAILY_QUEST_REMAIN_ENEMY_UNIT");
    // The object may be destroyed during the wait.
    if (!IsDestroyed()) count_text_unit->text = unit;
}

}
