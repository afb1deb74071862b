/*
 * Gathers the rewards of a co-op stage into one list without duplicates and spreads it over a
 * fixed set of icons. SetStage takes the reward and rank ids from a quest row, and
 * SetQuestRewardItemCell does the work, so that callers with their own set of ranks can use it
 * directly.
 */
#include "game/multiplayer/lobby/StageRewards.h"

#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void MultiPlayQuestListItem::SetQuestRewardItemCell(int in_first_reward_id,
                                                    const MasterRows<MultiCoopRankMasterData>& in_ranks,
                                                    bool in_clear) {
    const auto master = MasterDataAccessor::instance();
    std::vector<QuestRewardIcon::Data> rewards;
    const auto add = [&](QuestRewardIcon::Data reward) {
        // Don't show how many items there are, as that depends on the rank or on chance.
        reward.itemCount = 0;
        // An item that several ranks give appears once. An item that is both a first-clear reward
        // and a rank reward appears twice, because `isFirstReward` differs.
        const bool is_known = std::ranges::any_of(rewards, [&](const auto& known) {
            return known.itemId == reward.itemId && known.isFirstReward == reward.isFirstReward;
        });
        if (!is_known) rewards.push_back(std::move(reward));
    };
    // First-clear rewards go in first, so they stand at the front and are the last to be cut off
    // when icons run out.
    for (auto reward : master->GetQuestFirstRewardMasterData(in_first_reward_id))
        add({*reward, in_clear});
    for (auto rank : in_ranks)
        for (auto group : master->GetQuestRewardGroupMasterData(rank->rewardGroupId))
            for (auto reward : master->GetQuestRewardTableMasterData(group->rewardId))
                add(QuestRewardIcon::Data(*reward));
    // With five icons and three rewards, icons 0 to 2 are filled and icons 3 and 4 hidden. Rewards
    // beyond the last icon aren't shown.
    for (size_t i = 0; i < item_icon_list.size(); ++i) {
        item_icon_list[i]->object().SetActive(i < rewards.size());
        if (i < rewards.size())
            item_icon_list[i]->SetData(std::make_shared<QuestRewardIcon::Data>(rewards[i]));
    }
}

void MultiPlayQuestListItem::SetStage(const MultiCoopQuestMasterData& in_quest, bool in_clear) {
    SetQuestRewardItemCell(in_quest.firstRewardId,
                           MasterDataAccessor::instance()->GetMultiCoopRankMasterDatas(in_quest.rankGroupId),
                           in_clear);
}

}
