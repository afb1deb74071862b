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

}
