/*
 * Fills and shows the result window after a co-op quest. Show adds the rewards, lets the virtual
 * SetupContents fill the remaining views, then opens the window and waits until it has closed. The
 * event variant extends SetupContents with defeated enemies and points.
 */
#include "game/multiplayer/menus/MultiQuestResultPopup.h"

#include "game/battle/ui/BattleChallengeCells.h"
#include "game/core/LocalizeManager.h"
#include "game/platform/DisplayNames.h"

namespace solvane {

Task<> MultiQuestResultPopup::Show(Ref<Result> in_quest_end) {
    const ClientAPI::ResponceCoopQuestEnd& reply = in_quest_end->responce;
    _playerExp = reply.playerExp;
    AddRewards(reply.firstReward, true);
    AddRewards(reply.questReward, false);
    // The list is built from `_datas`, so both kinds of rewards must have been added by now.
    _scrollView->Initialize(_datas);
    // Waits for the texts before Open, so that the window doesn't appear half filled.
    co_await SetupContents(in_quest_end);
    const TaskSource<> closed;
    // Registered before Open, so that the close can't be missed. The handler holds its own copy of
    // the task source.
    AddFinishCloseEvent([closed] { closed.SetResult(); });
    Open();
    co_await closed.task();
}

Task<> MultiQuestResultPopup::SetupContents(Ref<Result> result) {
    const auto texts = LocalizeManager::instance();
    co_await texts->LoadStringTableAsync("Multiplay");
    const int seconds = result->clear_time;
    // A clear after 83 seconds shows "1:23". A failed quest shows the time-over text instead of a
    // time.
    _timeView->Show(texts->GetLocalizedString("Multiplay", "LABEL_CLAER_TIME"),
                    result->is_clear ? fmt::format("{}:{:02}", seconds / 60, seconds % 60)
                                     : texts->GetLocalizedString("Multiplay", "TIMEOVER"));
    _rewardTitleView->SetData(ResultTitle(SystemUtility::GetMenuName("CLEAR_REWARD")));
    co_await _rankView->Initialize(std::make_shared<MultiQuestResultBattleChallengeCellView::Data>(
        result->is_clear, result->responce.evaluation));
}

Task<> EventMultiQuestResultPopup::SetupContents(Ref<Result> result) {
    // The base version must run first, because it also sets the reward title, which is replaced
    // below.
    co_await MultiQuestResultPopup::SetupContents(result);
    const auto texts = LocalizeManager::instance();
    co_await texts->LoadStringTableAsync("EventQuestMenu");
    const auto text = [&](const char* key, TextArguments arguments = {}) {
        return texts->GetLocalizedString("EventQuestMenu", key, std::move(arguments));
    };
    _rewardTitleView->SetData(ResultTitle(text("REWARD")));
    const ClientAPI::ResponceEventCoopQuestEnd& reply = result->responce;
    _knockDownView->Show(text("DEFEAT_NUMBER"), fmt::format("×{}", reply.defeat));
    // The text for a loss needs both zero points and a failed quest. Zero points after a clear are
    // shown as the value 0, and a failed quest that still earned 50 points shows 50.
    const int points = reply.point.itemNum;
    _pointView->Show(text("GAIN_POINT"), points == 0 && !result->is_clear
                                             ? text("GAIN_POINT_LOSE")
                                             : text("GAIN_POINT_VALUE", {int64_t(points)}));
}

}
