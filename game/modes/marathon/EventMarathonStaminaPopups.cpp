/*
 * Lets the player refill an event's stamina for gems. RecoverEventStamina runs the whole exchange:
 * it opens the question, waits for the answer, has the caller's function send the request, and
 * then shows the new amount. TroubleWith decides whether a refill is possible, and the same test
 * serves the look of the "OK" button, the press on it and the last check before the request, so
 * the three can't disagree about the rule.
 */
#include "game/modes/marathon/EventMarathonStaminaPopups.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/EventRows.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/Toast.h"

namespace solvane {

static std::string PointText(const char* key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString("TeamStruggleSystem", key, std::move(arguments));
}

// Returns the text key of the reason why stamina can't be refilled, or an empty text if it can.
static std::string TroubleWith(const EventStaminaMasterData& stamina) {
    // Full stamina is tested first, so a player who has full stamina and too few gems reads that
    // no refill is needed, not that gems are missing. The amount may lie above the maximum, hence
    // the comparison with >=.
    if (SystemUtility::GetItemNum(stamina.staminaItemId) >= stamina.staminaMax) return "CAN_NOT_RECOVER";
    return SystemUtility::GetGemNumPaidAndFree() < stamina.consumeStoneNum ? "OUT_OF_DIAMONDS" : "";
}

// Returns true if stamina can be refilled. Otherwise tells the player why not.
static bool ExplainTrouble(const EventStaminaMasterData& stamina) {
    const std::string trouble = TroubleWith(stamina);
    if (trouble.empty()) return true;
    ToastManager::instance()->Show(ToastType::Normal,
                                   std::make_shared<ToastData>(PointText(trouble.c_str()), trouble));
    return false;
}

// The pop-up that asks whether to recover stamina

void EventMarathonStaminaRecoverPopup::Initialize(const InitData& data) {
    // Kept because Press checks the holdings again, long after this method has returned.
    _eventStaminaMasterData = data.eventStaminaMasterData;
    const EventStaminaMasterData& stamina = *_eventStaminaMasterData;
    CommonWindowInitData window;
    window._titleText = PointText("TRY_POINT_RECOVERY");
    window._bodyText = PointText("TRY_POINT_PRICE", {stamina.consumeStoneNum, stamina.stoneRecoverNum});
    window._ignoresHastyPresses = true;
    window._button1Parameter._cueName = window._backButtonParameter._cueName = "se_sys_menu_cancel";
    Initialize(window);
    _itemIcon->SetData(stamina.staminaItemId, ItemType(stamina.staminaItemType), 0, false);
    _pointMissingLabel->text = data.is_point_missing ? PointText("TRY_POINT_IS_MISSING") : "";
    // The recovery time is in seconds, and the text shows minutes. Dividing as double keeps the
    // fraction: 150 seconds give 2.5, not 2.
    const std::string minutes =
        LocalizeManager::instance()->ToStringFloat(double(stamina.recoverTime) / 60, 2, false);
    _recoveryTimeLabel->text = PointText("TRY_POINT_RECOVERY_TIME", {minutes, stamina.recoverNum});
    _stamina.caption->text =
        SystemUtility::GetItemName(stamina.staminaItemId, ItemType(stamina.staminaItemType));
    // Show takes a cost as its second argument, so a gain is passed as a negative cost: 20 held
    // and -50 give 70 afterwards.
    _stamina.Show(SystemUtility::GetItemNum(stamina.staminaItemId), -stamina.stoneRecoverNum);
    // Has to follow Show, since it appends the maximum to the amounts written there, as in
    // "20/100".
    for (const auto& label : {_stamina.before, _stamina.after})
        label->text += "/" + LocalizeManager::instance()->ToStringInteger(stamina.staminaMax);
    _gems.Show(SystemUtility::GetGemNumPaidAndFree(), stamina.consumeStoneNum);
    // The button is only tinted grey and still takes presses, so that Press can tell the reason.
    _button2->tints.fill(TroubleWith(stamina).empty() ? Color(1) : Color(0.5f, 0.5f, 0.5f, 1));
}

void EventMarathonStaminaRecoverPopup::Press(int button) {
    // "OK" reaches the base class only if a refill is possible; otherwise the message appears and
    // the question stays unanswered. Other buttons skip the check, so cancelling shows no message.
    if (button != int(Choice::Ok) || ExplainTrouble(*_eventStaminaMasterData)) CommonWindow::Press(button);
}

// The pop-up that tells that stamina has recovered

void EventMarathonStaminaPopup::Initialize(const MasterRow<EventStaminaMasterData>& stamina) {
    CommonWindowInitData window("EventQuestMenu", "BATTLE_EVENT_STAMINA_RECOVER_TITLE",
                                "BATTLE_EVENT_STAMINA_RECOVER_COMPLETE");
    window._button1Parameter._key = "OK";
    window._button1Parameter._cueName = "se_sys_menu_decide_01";
    window._button2Parameter._enable = false;
    Initialize(window);
    _itemIcon->SetData(stamina->staminaItemId, ItemType(stamina->staminaItemType), 0, false);
    const auto texts = LocalizeManager::instance();
    // Reads the current holdings, so this pop-up has to be created after the refill has been added
    // to them.
    _countLabel->text =
        fmt::format("{}/{}", texts->ToStringInteger(SystemUtility::GetItemNum(stamina->staminaItemId)),
                    texts->ToStringInteger(stamina->staminaMax));
}

// The parameters are taken by value because the coroutine uses them after it has been suspended,
// when references to the caller's objects might no longer be valid.
Task<> RecoverEventStamina(Ref<SceneObject> popupParent, EventMarathonStaminaRecoverPopup::InitData offer,
                           std::function<Task<bool>()> refill) {
    const auto question = co_await CreatePopup<EventMarathonStaminaRecoverPopup>(
        EventMarathonStaminaRecoverPopup::address, popupParent, offer);
    if (co_await question->Ask() != Choice::Ok) co_return;
    // Checks once more with the amounts of this moment, before anything is requested. If the
    // request fails, the second pop-up is left out.
    if (!ExplainTrouble(*offer.eventStaminaMasterData) || !co_await refill()) co_return;
    const auto news = co_await CreatePopup<EventMarathonStaminaPopup>(
        EventMarathonStaminaPopup::address, popupParent, offer.eventStaminaMasterData);
    co_await news->Ask();
}

}
