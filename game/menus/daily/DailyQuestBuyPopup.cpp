/*
 * Lets the player choose how many extra daily quest tries to buy with gems, and then shows the
 * result. The first popup recalculates the price whenever the count changes and returns the count
 * through AskCount; it doesn't make the purchase itself. The second popup receives the tries as
 * they are after the purchase.
 */
#include "game/menus/daily/DailyQuestBuyPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CountChangeButtons.h"

namespace solvane {

// Choosing the number of tries

void DailyQuestBuyPopup::Initialize(const DailyQuestTries& tries) {
    CommonWindowInitData data;
    data._titleTableName = "DailyQuestMenu";
    data._titleKey = "DAILY_QUEST_BUY_TITLE";
    data._button1Parameter._cueName = data._backButtonParameter._cueName = "se_sys_menu_cancel";
    data._key_guide_type = KeyGuideType::DailyBattleTryCount;
    data._ignoresHastyPresses = true;
    Initialize(data);
    _maxBuyCountLabel->text = std::to_string(tries.on_sale);
    _gemCountLabel->text =
        LocalizeManager::instance()->ToStringInteger(SystemUtility::GetGemNumPaidAndFree());
    // Set the handler before Initialize, so that a change reported while the first count is set
    // already updates the price.
    _countButtons->SetOnChangeValue({this, &DailyQuestBuyPopup::UpdateBuyCount});
    _countButtons->Initialize(1, 1, tries.buyable);
}

// Zero means that the player declined.
Task<int> DailyQuestBuyPopup::AskCount() { co_return co_await Ask() == Choice::Ok ? _buyCount : 0; }

void DailyQuestBuyPopup::UpdateBuyCount(int count) {
    _buyCount = count;
    const int cost = count * GameDefine::DAILY_QUEST_CHARENGE_PRICE;
    const int free = SystemUtility::GetItemNum(GameDefine::ITEM_FREE_GEM),
              paid = SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM);
    // Free gems are spent first.
    const int from_free = std::min(cost, free);
    // With a cost of 50 and 30 free gems, 30 are taken from the free gems and 20 from the paid
    // ones.
    _freeGemCount.Show(free, from_free);
    _paidGemCount.Show(paid, cost - from_free);
    _buyCountLabel->text = std::to_string(count);
    // Both kinds of gems together must cover the cost, and a count of zero can't be confirmed.
    _button2->interactable = count > 0 && cost <= free + paid;
}

void DailyQuestBuyPopup::SetupController(ControllerData& data) {
    _countButtons->SetController(data.shared_from_this());
}

// Result of the purchase

void DailyQuestBuyResultPopup::Initialize(const DailyQuestBuyResultPopupInitData& data) {
    CommonWindowInitData window;
    window._titleTableName = "DailyQuestMenu";
    window._titleKey = "DAILY_QUEST_BUY_TITLE";
    window._bodyText = GetDailyQuestText("DAILY_QUEST_BUY_COUNT_RESULT", {data._buyCount});
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    Initialize(window);
    // `remaining` already includes the purchase, so subtract it to get the old number. The
    // negative amount stands for a gain: with 5 tries left after buying 2, the arguments are 3 and
    // -2.
    _challengeCount.Show(data._tries.remaining - data._buyCount, -data._buyCount);
    _remainingCountLabel->text = std::to_string(data._tries.on_sale);
}

void DailyQuestBuyResultPopup::SetupController(ControllerData& data) {
    // The button shows the key that was bound last. CommonWindow has bound Cancel and then Decide, so bind
    // Cancel again to show the Cancel key.
    data.SetUICommonButton(ControllerData::UICommonType::Cancel, _button1);
}

}
