/*
 * Fills the question with the name of the quest's group, the stars of its difficulty and, if the
 * group is limited, the tries that remain.
 */
#include "game/menus/daily/DailyQuestStartConfirmationPopup.h"

#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/daily/DailyQuestTries.h"

namespace solvane {

void DailyQuestStartConfirmationPopup::Initialize(int daily_quest_id) {
    CommonWindowInitData data("DailyQuestMenu", "DAILY_QUEST_START_TITLE", "DAILY_QUEST_START_ASK");
    data._button1Parameter._cueName = data._backButtonParameter._cueName = "se_sys_menu_cancel";
    Initialize(data);
    const auto quest = MasterDataAccessor::instance()->GetDailyQuestMaster(daily_quest_id);
    const auto group = MasterDataAccessor::instance()->GetDailyQuestGroupMaster(quest->dailyQuestGroupId);
    _questNameLabel->text = GetDailyQuestGroupName(*group);
    _difficultyStars->text = GetDifficultyStars(quest->difficultyType);
    const DailyQuestTries tries(*group);
    // For a group without a limit `remaining` stays 0, so the labels' parent is hidden; otherwise
    // the player would read that no tries are left.
    _challengeNum.before->object().Parent()->SetActive(tries.is_limited);
    _challengeNum.Show(tries.remaining, 1);
}

}
