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

void HoldingLabels::Show(int held, int spent) const {
    static constexpr Color changed = {76 / 255.0f, 181 / 255.0f, 1, 1};
    const auto texts = LocalizeManager::instance();
    before->text = texts->ToStringInteger(held);
    after->text = texts->ToStringInteger(held - spent);
    after->color = spent == 0 ? before->color : changed;
}

}
