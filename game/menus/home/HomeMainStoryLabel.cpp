/*
 * Turns the latest cleared main quest into the labels for the quest that it releases: chapter,
 * episode, place within the episode, and whether it is a battle or a story. When there is nothing
 * to announce, a single text replaces both labels.
 */
#include "game/menus/home/HomeMainStoryLabel.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

void HomeMainStoryLabel::Setup() {
    const auto master = MasterDataAccessor::instance();
    const int cleared = QuestUtility::GetLatestClearedMainQuest();
    const auto next = master->GetReleaseMainQuestMasterData(cleared);
    const bool goes_on = cleared != 0 && next && next->isLastStory == 0;
    _storyNumberlabel->object().SetActive(goes_on);
    _typeLabel->object().SetActive(goes_on);
    _clearLabel->object().SetActive(!goes_on);
    const auto texts = LocalizeManager::instance();
    if (!goes_on) {
        _clearLabel->text = texts->GetLocalizedString("Menu", "TO_BE_CONTINUE");
        return;
    }
    // The place is counted in the episode's list, not read from the quest. If the next quest is
    // third in the list, the loop adds 1 twice and stops at 3.
    int place = 1;
    for (const auto& scene :
         master->GetMainStoryQuestMasterDatasFromMainEpisodeId(next->mainStoryGroupId, next->mainEpisodeId)) {
        if (scene->mainStoryQuestId == next->mainStoryQuestId) break;
        ++place;
    }
    const std::string chapter = texts->GetLocalizedString("MainStoryMenu", "CHAPTER_NUMBER",
                                                          {std::to_string(next->mainStoryGroupId)});
    _storyNumberlabel->text = fmt::format("{} {}-{}", chapter, next->mainEpisodeId, place);
    _typeLabel->text = texts->GetLocalizedString(
        "MainStoryMenu", next->battleChallengeGropupId != 0 ? "QUEST_BATTLE" : "QUEST_STORY");
}

}
