#include "game/battle/ui/QuestResultPopup.h"

#include "game/field/main/PlayerUI.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/Names.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

Task<> QuestResultPopup::Show(InitData in_rewards) {
    if (in_rewards.first_reward.addItemList.empty() && in_rewards.reward.addItemList.empty()) co_return;
    for (auto* reward : {&in_rewards.first_reward, &in_rewards.reward})
        reward->addItemList = MergeRewards(reward->addItemList);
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
