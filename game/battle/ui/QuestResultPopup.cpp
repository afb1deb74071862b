#include "game/battle/ui/QuestResultPopup.h"

#include "game/field/main/PlayerUI.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/Names.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

// Several battles and the quest may have given the same.
static void Merge(ClientAPI::IoItemResult& reward) {
    std::vector<ClientAPI::InsItemData> merged;
    for (const ClientAPI::InsItemData& item : reward.addItemList) {
        const auto same = std::ranges::find_if(merged, [&](const auto& other) {
            return other.itemId == item.itemId && other.itemType == item.itemType;
        });
        if (same == merged.end())
            merged.push_back(item);
        else
            same->itemNum += item.itemNum;
    }
    reward.addItemList = std::move(merged);
}

Task<> QuestResultPopup::Show(InitData in_rewards) {
    if (in_rewards.first_reward.addItemList.empty() && in_rewards.reward.addItemList.empty()) co_return;
    Merge(in_rewards.first_reward);
    Merge(in_rewards.reward);
    const auto popup = co_await CreatePopup<QuestResultPopup>("DailyQuestResultPopup",
                                                              PlayerUI::instance()->resultParent, in_rewards);
    popup->Open();
    co_await Until([popup] { return !popup; });
}

void QuestResultPopup::Initialize(const InitData& data) {
    _getPlayerExp =
        SystemUtility::GetRewardPlayerExp(data.first_reward) + SystemUtility::GetRewardPlayerExp(data.reward);
    auto title = std::make_shared<QuestRewardTitleCellData>();
    title->titleText = SystemUtility::GetMenuName("CLEAR_REWARD");
    title->endAnimation = false;
    _rewardTitleView->SetData(title);
    AddRewards(data.first_reward, true);
    AddRewards(data.reward, false);
    _scrollView->Initialize(_datas);
}

}
