/*
 * Fills the question with the chosen number of fights, and shows that number against both the
 * tries and the tickets that the player has.
 */
#include "game/menus/daily/DailyQuestSkipPopup.h"

namespace solvane {

void DailyQuestSkipPopup::Initialize(const DailyQuestSkipPopupInitData& data) {
    CommonWindowInitData window;
    window._titleTableName = "DailyQuestMenu";
    window._titleKey = "DAILY_QUEST_SKIP_CHECK_TITLE";
    window._bodyText = GetDailyQuestText("DAILY_QUEST_IS_SKIP", {data._skipCount});
    window._button1Parameter._cueName = window._backButtonParameter._cueName = "se_sys_menu_cancel";
    Initialize(window);
    _tryCount.Show(data._maxSkipCount, data._skipCount);
    _skipTicketCount.Show(data._skipTicketCount, data._skipCount);
}

}
