/*
 * Fills the result popup of an event quest. SetupContents writes the captions, rank, defeats and
 * points, and CreateIconData adds the rewards for the rank followed by the dropped items. The
 * scroll view is initialized last, after the rewards have been added.
 */
#include "game/battle/ui/EventQuestResultPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void EventQuestResultPopup::Initialize(const InitData& data) {
    _playerExp = data.result.playerExp;
    SetupContents(data);
    CreateIconData(data);
    _scrollView->Initialize(_datas);
}

void EventQuestResultPopup::SetupContents(const InitData& data) {
    const auto text = [](const char* key, TextArguments arguments = {}) {
        return LocalizeManager::instance()->GetLocalizedString("EventQuestMenu", key, std::move(arguments));
    };
    _evaluationCellView->SetData(ResultTitle(text("RANK")));
    const int highest = int(_evaluationRankIcons.size()) - 1;
    // Without points there is no rank, and `evaluation` is negative.
    _rank->SetEnabled(data.result.evaluation >= 0);
    _noRank->SetActive(data.result.evaluation < 0);
    // Clamps ranks beyond the last icon: with five icons, 7 shows icon 4. A negative rank picks
    // icon 0, which stays unseen because the image is disabled. The list must hold at least one
    // icon.
    _rank->sprite = _evaluationRankIcons.at(size_t(std::clamp(data.result.evaluation, 0, highest)));
    _knockDownCellView->Show(text("DEFEAT_NUMBER"), fmt::format("×{}", data.defeat));
    _pointCellView->Show(text("GAIN_POINT"), text("GAIN_POINT_VALUE", {data.result.point.itemNum}));
    _rewardTitleView->SetData(ResultTitle(text("REWARD")));
}

bool EventQuestResultPopup::IsRare(const ClientAPI::InsItemData& item, int reward_group_id) {
    return std::ranges::any_of(MasterDataAccessor::instance()->GetRareRewards(reward_group_id),
                               [&](const auto& row) {
                                   // The amount must match too: five of an item don't match a row
                                   // for ten of it.
                                   return item.itemType == row->itemType && item.itemId == row->itemId &&
                                          item.itemNum == row->itemNum;
                               });
}

void EventQuestResultPopup::CreateIconData(const InitData& data) {
    AddRewards(data.result.evaluationReward, false);
    const auto master = MasterDataAccessor::instance();
    const auto stage = master->GetBattleEventQuestMasterData(data.battleQuestId);
    // Without a stage `rank` stays null, and then no drop is shown as rare.
    const auto rank = stage ? master->GetMarathonEventEvaluationMasterDataFromEevaluationt(
                                  stage->evaluationGroupId, data.result.evaluation)
                            : nullptr;
    const ClientAPI::IoDropReward& drop = data.result.dropReward;
    for (const ClientAPI::InsItemData& item : drop.dropReward.addItemList) {
        // Tutorial flags get no icon in the list.
        if (ItemType(item.itemType) == ItemType::TutorialFlag) continue;
        // The server's flag covers the whole drop, so the master data decide which of its items
        // are the rare ones.
        const bool is_rare = drop.rareFlag && rank && IsRare(item, rank->rareDropRewardGroupId);
        AddReward(item, false, -1, is_rare ? _itemRareIconCueName : _itemIconCueName, is_rare);
    }
}

}
