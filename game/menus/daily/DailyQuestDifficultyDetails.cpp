/*
 * Fills the details panel for the selected difficulty. SetData draws the rewards, shows the
 * remaining tries, sets which buttons can be pressed, and resets the skip counter, which reports
 * changes to UpdateSkipCount. The chosen count is kept in the counter itself, so GetSkipCount
 * reads it from there. Nothing here stores the quest or the tries, so SetData must run again
 * whenever either changes.
 */
#include "game/menus/daily/DailyQuestDifficultyDetails.h"

#include "game/data/GameClock.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/daily/DailyQuestRewardList.h"
#include "game/menus/daily/DailyQuestTries.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CountChangeButtons.h"

namespace solvane {

// The space between the rewards for the first victory and those for every victory.
static constexpr float spaceSize = 15;

void DailyQuestDifficultyDetails::SetData(const DailyQuestMasterData& quest, const DailyQuestTries& tries,
                                          bool is_clear) {
    ShowRewards(quest, is_clear);
    const auto group = MasterDataAccessor::instance()->GetDailyQuestGroupMaster(quest.dailyQuestGroupId);
    _remainingRoot->SetActive(tries.is_limited);
    _clearMaxLabel->text = std::to_string(group->maxClearCount);
    _clearRemainingCountLabel->text = std::to_string(tries.remaining);
    // Converted to local time so that the text matches the player's own clock.
    const DateTime reset = SystemUtility::ConvertLocalTime(GameDefine::DAILY_QUEST_RESET_TIME);
    _clearRemainingResetTime->text = GetDailyQuestText("DAILY_QUEST_TRY_RESET", {reset.Format("HH:mm")});
    _buybutton->interactable = tries.buyable > 0;
    _decideButton->interactable = tries.IsPlayable();

    const int tickets = SystemUtility::GetItemNum(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET);
    _skipCountButtons->SetOnChangeValue({this, &DailyQuestDifficultyDetails::UpdateSkipCount});
    // The limit is 0 for a difficulty that isn't cleared, so it can't be skipped. Otherwise the
    // smaller number counts: with 5 skippable fights and 3 tickets, the limit is 3.
    _skipCountButtons->Initialize(0, 0, is_clear ? std::min(tries.Skippable(), tickets) : 0);
}

void DailyQuestDifficultyDetails::ShowRewards(const DailyQuestMasterData& quest, bool is_clear) {
    const auto master = MasterDataAccessor::instance();
    DailyQuestRewardList::Rewards first, always;
    for (const auto& row : master->GetQuestFirstRewardMasterData(quest.firstRewardId)) {
        first.push_back(std::make_shared<QuestRewardIcon::Data>(*row, is_clear));
        // Don't mark each reward as one for the first victory: the heading already says so.
        first.back()->isFirstReward = false;
    }
    // Each reward is drawn at random from a table, which may list an item several times. Show each item only
    // once.
    std::set<std::pair<int, int>> shown;
    for (const auto& group : master->GetQuestRewardGroupMasterData(quest.rewardGroupId))
        for (const auto& row : master->GetQuestRewardTableMasterData(group->rewardId)) {
            // `emplace` reports false if this pair of type and id is already in the set. The set
            // spans all groups, so an item found in two tables gets one icon, while the same id
            // under another type gets its own.
            if (!shown.emplace(row->itemType, row->itemId).second) continue;
            always.push_back(std::make_shared<QuestRewardIcon::Data>(*row));
            // The number of items varies, so don't show it.
            always.back()->itemCount = 0;
        }
    // This only logs: the list below is still built, and a heading may have no icons under it.
    if (first.empty() || always.empty())
        log::Error("QuestMasterに登録されていないクエストです。quest_id[{}]", quest.dailyQuestId);
    // The same list serves each selected difficulty, so the previous rewards must be removed
    // before new sections are added.
    _rewardList->Clear();
    _rewardList->AddConditions(GetDailyQuestText("DAILY_QUEST_CLEAR_CONDITION"),
                               GetDailyQuestText("DAILY_QUEST_CLEAR_TEXT"));
    _rewardList->AddTitle(GetDailyQuestText("DAILY_QUEST_REWARD_FIRST"));
    _rewardList->AddRewards(first);
    _rewardList->AddSpace(spaceSize);
    _rewardList->AddTitle(GetDailyQuestText("DAILY_QUEST_REWARD_CLEAR"),
                          master->IsDailyCampaign(GameNowMilliseconds()));
    _rewardList->AddRewards(always);
    _rewardList->Show();
}

int DailyQuestDifficultyDetails::GetSkipCount() const { return _skipCountButtons->GetValue(); }

void DailyQuestDifficultyDetails::UpdateSkipCount(int count) {
    _skipCountLabel->text = GetDailyQuestText("DAILY_QUEST_SKIP_NUM", {count});
    _skipTicketCount.Show(SystemUtility::GetItemNum(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET), count);
    // With a count of 0 there is nothing to skip, so the button stays off until the player raises
    // the count.
    _skipButton->interactable = count > 0;
}

void DailyQuestDifficultyDetails::SetupController(ControllerData& data) const {
    using Type = ControllerData::UICommonType;
    _skipCountButtons->SetController(data.shared_from_this());
    for (const auto& [type, button] :
         {std::pair(Type::Decide, _decideButton), {Type::West, _skipButton}, {Type::North, _buybutton}})
        data.SetUICommonButton(type, button, &button->object());
    // Each action copies the list reference and its own step, because the loop variables no longer
    // exist when the stick is moved.
    for (const auto& [type, part] :
         {std::pair(Type::MoveRightStickUp, -0.1f), {Type::MoveRightStickDown, 0.1f}})
        data.SetUICommonAction(type, {_rewardList.Get(), [list = _rewardList, part] { list->Scroll(part); }});
}

}
