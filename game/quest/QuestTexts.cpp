/*
 * Builds the texts that describe a quest to the player from master data: the task of its current
 * step, and its rewards with their amounts.
 */
#include "game/quest/QuestTexts.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

std::string QuestTexts::Goal(int quest_id) {
    // A quest that isn't being played has step 1 here, so its first task is shown.
    const auto step =
        MasterDataAccessor::instance()->GetQuestStepMaster(quest_id, QuestUtility::GetStep(quest_id));
    if (!step || step->explanation.empty()) return "";
    return LocalizeManager::instance()->GetLocalizedString("QuestStepExplanation", step->explanation);
}

std::string QuestTexts::Rewards(int quest_id, size_t in_a_line) {
    const auto [first, always] = QuestUtility::GetQuestRewardData(quest_id, QuestTypes::Sub);
    std::vector<std::pair<std::string, int64_t>> counts;
    for (const auto* rewards : {&first, &always})
        for (const ItemData& reward : *rewards) {
            const auto type = ItemType(reward.itemType);
            // Tutorial flags are internal, so players don't see them.
            if (type == ItemType::TutorialFlag) continue;
            const std::string name = SystemUtility::GetItemName(reward.itemId, type);
            // Rewards are added up by displayed name, across both lists: 3 for the first clear and
            // 2 for every clear appear as one entry with ×5.
            const auto known = std::ranges::find(counts, name, &std::pair<std::string, int64_t>::first);
            if (known == counts.end())
                counts.emplace_back(name, reward.itemNum);
            else
                known->second += reward.itemNum;
        }
    std::string words;
    for (size_t i = 0; i < counts.size(); ++i) {
        // With `in_a_line` 2, the third reward (`i` 2) starts a new line. The default exceeds
        // every index, which gives one line. 0 isn't allowed, as it would divide by zero.
        if (i > 0) words += i % in_a_line == 0 ? "、\n" : "、";
        words += fmt::format("{}×{}", counts[i].first, counts[i].second);
    }
    return words;
}

}
