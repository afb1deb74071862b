/*
 * Provides the texts that the daily quests' windows share: two come from localisation tables, and
 * the stars are put together in code.
 */
#include "game/menus/daily/DailyQuestTexts.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/QuestRows.h"

namespace solvane {

std::string GetDailyQuestText(const std::string& key, TextArguments arguments) {
    return LocalizeManager::instance()->GetLocalizedString("DailyQuestMenu", key, std::move(arguments));
}

std::string GetDailyQuestGroupName(const DailyQuestGroupMasterData& group) {
    return LocalizeManager::OneLine(
        LocalizeManager::instance()->GetLocalizedString("DailyQuestGroup", group.nameId));
}

// A difficulty of 3 gives the tag, which widens the spacing, and then three stars. For 0 or less,
// only the tag is returned.
std::string GetDifficultyStars(int difficulty) {
    std::string stars = "<cspace=0.2em>";
    for (int i = 0; i < difficulty; ++i)
        stars += "★";
    return stars;
}

}
