/*
 * Lets the player choose a new stamina total and converts it into a number of points to buy. The
 * counter holds the total, so ChosenPoints subtracts the stamina that the player had at the start.
 * ChangeStamina updates the costs and the look of the buttons for a chosen total. Limit supplies
 * the reason why no more can be chosen, both for dimming the buttons and for the messages. No gems
 * are spent here; the caller only gets the number.
 */
#include "game/modes/union/StaminaPurchasePopup.h"

#include "game/core/LocalizeManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/Toast.h"

namespace solvane {

Task<int> StaminaPurchasePopup::AskPoints(Ref<SceneObject> popupParent, StaminaPurchase offer) {
    // Explain takes its messages from this table, so it is loaded before the popup can receive a
    // press.
    co_await LocalizeManager::instance()->LoadStringTableAsync("TeamStruggleSystem");
    const auto popup = co_await CreatePopup<StaminaPurchasePopup>(address, popupParent, offer);
    co_return co_await popup->Ask() == Choice::Ok ? popup->ChosenPoints() : 0;
}

void StaminaPurchasePopup::Initialize(const StaminaPurchase& offer) {
    offer_ = offer;
    CommonWindowInitData window;
    window._titleText = offer.title;
    window._bodyText = offer.body;
    window._key_guide_type = offer.keyGuide;
    window._ignoresHastyPresses = true;
    window._button1Parameter._cueName = window._backButtonParameter._cueName = "se_sys_menu_cancel";
    Initialize(window);
    _warningLabel->text = offer.warning;
    _warningLabel->object().SetActive(!offer.warning.empty());
    _maxStaminaText->text = fmt::format("/{}", offer.maximum);
    _remaining->SetActive(offer.remaining.has_value());
    _remainingTitle->text = offer.remainingTitle;
    // The highest total that can be chosen, never below the current stamina. With stamina 3,
    // maximum 10, 4 points remaining, price 50 and 120 gems, it is first 10, then 3 + 4 = 7, and
    // finally 3 + 120 / 50 = 5.
    int most = std::max(offer.maximum, offer.stamina);
    if (offer.remaining) most = std::min(most, offer.stamina + std::max(*offer.remaining, 0));
    // A price of 0 would divide by zero. Without a price, gems set no limit.
    if (offer.price > 0)
        most = std::min(most, offer.stamina + SystemUtility::GetGemNumPaidAndFree() / offer.price);
    _countChangeButtons->SetOnChangeValue({this, &StaminaPurchasePopup::ChangeStamina});
    _countChangeButtons->Initialize(offer.stamina, offer.stamina, most);
    previous_stamina_ = offer.stamina;
    const CountChangeButtons& count = *_countChangeButtons;
    for (const auto& [button, adds] : {std::pair(count._addButton, true),
                                       {count._maxButton, true},
                                       {count._subButton, false},
                                       {count._minButton, false}})
        button->AddClickEvent({this, [this, adds] { ExplainLimit(adds); }});
}

static void Explain(const char* key) {
    ToastManager::instance()->Show(
        ToastType::Normal,
        std::make_shared<ToastData>(
            LocalizeManager::instance()->GetLocalizedString("TeamStruggleSystem", key), key));
}

int StaminaPurchasePopup::ChosenPoints() const { return _countChangeButtons->GetValue() - offer_.stamina; }

void StaminaPurchasePopup::ChangeStamina(int stamina) {
    const int chosen = stamina - offer_.stamina, cost = chosen * offer_.price;
    const int free = SystemUtility::GetItemNum(GameDefine::ITEM_FREE_GEM);
    _staminaText->text = std::to_string(stamina);
    if (offer_.remaining) _remainingText->text = std::to_string(*offer_.remaining - chosen);
    // Free gems cover what they can, and paid gems the rest. For a cost of 250 with 100 free gems,
    // the labels get 100 and 150.
    _freeGems.Show(free, std::min(free, cost));
    _paidGems.Show(SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM), cost - std::min(free, cost));
    _button2->tints.fill(chosen > 0 ? Color(1) : Color(0.5f, 0.5f, 0.5f, 1));
    ShowLimits(stamina);
}

// Relies on the counter having handled the press already. If a press raises 3 to 4, the values
// differ and only 4 is remembered. If the next press leaves 4 unchanged, the reason is shown.
void StaminaPurchasePopup::ExplainLimit(bool adds) {
    const int stamina = _countChangeButtons->GetValue();
    if (std::exchange(previous_stamina_, stamina) != stamina) return;
    if (const char* limit = adds ? Limit(stamina) : "CAN_NOT_REDUCE") Explain(limit);
}

void StaminaPurchasePopup::ShowLimits(int stamina) {
    const CountChangeButtons& count = *_countChangeButtons;
    const auto show = [](const Ref<CustomButton>& button, bool is_useful) {
        // The button must accept presses even at a limit, because ExplainLimit runs on its click.
        button->interactable = true;
        button->object().GetOrAdd<CanvasGroup>().alpha = is_useful ? 1 : 0.5f;
    };
    for (const auto& button : {count._addButton, count._maxButton})
        show(button, !Limit(stamina));
    for (const auto& button : {count._subButton, count._minButton})
        show(button, stamina > offer_.stamina);
}

// Tests whether one more point is possible, and the first obstacle wins: full stamina, then the
// remaining count, then gems. With 2 points chosen at a price of 50, a third needs 150 gems in
// total, so 120 gems give "OUT_OF_DIAMONDS".
const char* StaminaPurchasePopup::Limit(int stamina) const {
    const int chosen = stamina - offer_.stamina;
    if (stamina >= offer_.maximum) return "CAN_NOT_RECOVER";
    if (offer_.remaining && *offer_.remaining <= chosen) return "NO_RECOVERY_LEFT";
    return SystemUtility::GetGemNumPaidAndFree() < (chosen + 1) * offer_.price ? "OUT_OF_DIAMONDS" : nullptr;
}

void StaminaPurchasePopup::Press(int button) {
    if (button != int(Choice::Ok) || ChosenPoints() > 0) return CommonWindow::Press(button);
    // Reached only for OK with no points chosen; the base class isn't called, so the press only
    // shows a message. If stamina is already full, or if points could be chosen, the message is
    // "NOT_RECOVERY".
    const char* limit = offer_.stamina < offer_.maximum ? Limit(offer_.stamina) : nullptr;
    Explain(limit ? limit : "NOT_RECOVERY");
}

void StaminaPurchasePopup::SetupController(ControllerData& data) {
    _countChangeButtons->SetController(data.shared_from_this());
}

}
