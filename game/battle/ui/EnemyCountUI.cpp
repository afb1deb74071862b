#include "game/battle/ui/EnemyCountUI.h"

#include "game/core/LocalizeManager.h"

namespace solvane {

void EnemyCountUI::EnemyCountUpdate() {
    enemy_count = now_enemy_count ? now_enemy_count() : 0;
    CountTextUpdate();
}

Task<> EnemyCountUI::ShowUnit() {
    count_text_unit->text = co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(
        "DailyQuestMenu", "DAILY_QUEST_REMAIN_ENEMY_UNIT");
}

}
