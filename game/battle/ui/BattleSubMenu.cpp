/*
 * Runs the pause menu of a battle from opening to closing. Open stores the action that ends the
 * pause, and each button starts a coroutine that shows a popup or another menu over this one. Ask
 * carries a confirmed order to BattleManager and then closes the menu. A normal close and a
 * removal both end in TellClosed, which restores brightness and input and hands control back
 * through the stored action.
 */
#include "game/battle/ui/BattleSubMenu.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattlePopUps.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/platform/BrightnessManager.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/SubMenuGrid.h"

namespace solvane {

// Switches the cameras' brightness correction, which is off while the menu is open.
static void SetBrightness(bool enabled) {
    if (const auto brightness = BrightnessManager::instance()) brightness->SetBrightnessEnabled(enabled);
}

void BattleSubMenu::Initialize(const WindowInitDataBase&) {
    SetupButton();
    battle_sub_menu_grid->Adjust();
    SetButtonEvent(retire_button, &BattleSubMenu::Retire);
    SetButtonEvent(retry_button, &BattleSubMenu::Retry);
    SetButtonEvent(option_button, &BattleSubMenu::ShowOptions);
    SetButtonEvent(info_button, &BattleSubMenu::ShowInfo);
    for (const auto& button : {background_button, continue_button})
        if (button) button->AddClickEvent({this, &BattleSubMenu::ClickToClose});
}

void BattleSubMenu::SetButtonEvent(const Ref<CustomButton>& button, Task<> (BattleSubMenu::*answer)()) {
    if (button)
        button->AddClickEvent({this, [this, answer] {
                                   // Clicks during the opening or closing animation are dropped,
                                   // so no popup can start over a menu that is on its way out.
                                   if (!IsOpening() && !IsClosing()) (this->*answer)().Forget();
                               }});
}

// Opening and closing

void BattleSubMenu::Open(Callback<> in_close_action, const BattleInfoData& in_info_data) {
    // Settles an earlier opening first: overwriting an action that is still stored would leave its
    // owner waiting for the end of the pause.
    TellClosed();
    close_action = std::move(in_close_action);
    info_data = in_info_data;
    Open();
}

void BattleSubMenu::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::BattleSubMenu, "BattleSubMenu");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, continue_button);
    // Focus the button that continues the battle, so that one press is enough.
    object().GetOrAdd<PageCursor>().MoveTo(continue_button);
    _controllerData->SetFinished();
}

void BattleSubMenu::FinishOpen() {
    SetBrightness(false);
    PopupTransition::FinishOpen();
}

void BattleSubMenu::OnBackKey() {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close);
    Close();
}

void BattleSubMenu::FinishClose() {
    PopupTransition::FinishClose();
    TellClosed();
}

// Ends the pause if the menu is removed while it is open. In co-op this happens when the battle ends.
void BattleSubMenu::OnRemove() {
    PopupTransition::OnRemove();
    // The popups are created under the menu's parent, not under the menu, so they have to be
    // removed separately.
    if (shown_popup) SceneObject::Remove(&shown_popup->object());
    TellClosed();
}

// May run more than once per opening, for example from FinishClose and later from OnRemove. The
// stored action is emptied before it runs, so later calls only switch the brightness on again.
void BattleSubMenu::TellClosed() {
    SetBrightness(true);
    if (!close_action) return;
    const auto input = SolvaneActionsAssessor::instance();
    const auto battle = BattleManager::instance();
    // The battle's input is restored before the action runs. This step is skipped if either
    // manager no longer exists, but the action still runs.
    if (input && battle) input->SetCurrentActionMap(battle->GetBattleContextActionMapID());
    std::exchange(close_action, nullptr)();
}

// What the buttons do

Task<> BattleSubMenu::Retire() {
    const bool is_free = GameDataAccessor::instance()->IsFreeMode();
    // Free mode is tested first, so the question about restarting the quest matters only outside
    // it.
    return Ask(is_free                                              ? BattleRetirePopUp::free_retire_data
               : BattleManager::instance()->RestartsQuestOnRetire() ? BattleRetirePopUp::story_retire_data
                                                                    : BattleRetirePopUp::retire_data,
               &BattleManager::Retire);
}

Task<> BattleSubMenu::Retry() {
    if (GameDataAccessor::instance()->IsFreeMode()) return Retire();
    return Ask(BattleRetirePopUp::retry_data, &BattleManager::Retry);
}

// Shows `question` and acts on the answer. Cancel leaves the menu open, Ok gives `order` to the
// battle and closes the menu, and any other answer closes it without an order. The lock is held
// until the coroutine ends. `question` is taken by value because it must outlive the waits.
Task<> BattleSubMenu::Ask(BattlePopUpData question, void (BattleManager::*order)()) {
    const auto lock = LockWindow();
    const auto popup = co_await CreatePopup<BattleRetirePopUp>(question.pop_up_addressable_name,
                                                               object().Parent(), question);
    // Stored before the wait for the answer, so that OnRemove can find the popup if the menu
    // disappears meanwhile.
    shown_popup = popup;
    const Choice answer = co_await popup->Ask();
    popup->Close();
    if (answer == Choice::Cancel) co_return;
    if (answer == Choice::Ok) (BattleManager::instance().Get()->*order)();
    Close();
}

Task<> BattleSubMenu::ShowInfo() {
    const auto lock = LockWindow();
    const auto popup =
        co_await CreatePopup<BattleInfoPopUp>(info_data.addressable_name, object().Parent(), info_data);
    shown_popup = popup;
    co_await popup->Ask();
}

Task<> BattleSubMenu::ShowOptions() {
    const auto lock = LockWindow();
    co_await MenuManager::instance()->ShowMenuModal(MenuScene::Option);
}

void FieldBattleSubMenu::SetupButton() {
    const bool is_free = GameDataAccessor::instance()->IsFreeMode();
    // The two groups are opposites: free mode leaves retry and hides retire and options, and other
    // battles do the reverse.
    for (const auto& button : {retire_button, option_button})
        if (button) button->object().SetActive(!is_free);
    if (retry_button) retry_button->object().SetActive(is_free);
}

}
