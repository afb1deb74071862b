/*
 * Runs the window from its setup to the one callback at its close. The retry and cancel buttons
 * store the choice and close the window, while the style and equip buttons open a menu and then
 * return here. FinishClose passes on what was gathered along the way.
 */
#include "game/battle/ui/BattleLoseResult.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/field/events/MenuEvent.h"
#include "game/input/ControllerData.h"

namespace solvane {

void BattleLoseResult::Initialize(const Callback<bool, bool>& in_callback) {
    _callback = in_callback;
    _failureLabel->text = TextOrEntry("", "Battle", "LOSE_TITLE");
    ShowAdvice({"LOSE_ADVIVE"});
    InitializeButton(_styleButton, {._tableName = "Menu", ._key = "STYLE", ._size = {0, 0}});
    InitializeButton(_equipButton, {._tableName = "Menu", ._key = "EQUIP", ._size = {0, 0}});
    InitializeButton(_retryButton, {._tableName = "Battle", ._key = "RETRY", ._size = {0, 0}});
    InitializeButton(_cancelButton, {._tableName = "Battle", ._key = "RETIRE", ._size = {0, 0}});
    _styleButton->AddClickEvent({this, [this] { Strengthen(MenuScene::Style).Forget(); }});
    _equipButton->AddClickEvent({this, [this] { Strengthen(MenuScene::EquipUpgrade).Forget(); }});
    _retryButton->AddClickEvent({this, [this] { Choose(true); }});
    _cancelButton->AddClickEvent({this, [this] { Choose(false); }});
}

void BattleLoseResult::ShowAdvice(const std::vector<std::string>& keys) {
    std::vector<std::string> lines;
    for (const std::string& key : keys)
        lines.push_back(TextOrEntry("", "Battle", key));
    // The texts appear one per line, and an empty list clears the label.
    _label->text = fmt::format("{}", fmt::join(lines, "\n"));
}

void BattleLoseResult::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::ArenaTop, "BattleLoseResult");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _retryButton);
    _controllerData->SetFinished();
}

void BattleLoseResult::FinishOpen() {
    WindowBase::FinishOpen();
    IgnoreHastyPresses();
}

void BattleLoseResult::Choose(bool is_retry) {
    // Presses during opening or closing are dropped, so a second button can't change the choice
    // once the window is closing.
    if (IsOpening() || IsClosing()) return;
    _isRetry = is_retry;
    Close();
}

Task<> BattleLoseResult::Strengthen(MenuScene menu) {
    // Held until the coroutine ends, so the lock also covers the time in which the menu is open.
    const auto lock = LockWindow();
    const MenusOverField menus;
    co_await MenuManager::instance()->ShowMenuModal(menu);
    menus.End();
    // Set after each visit to a menu without comparing the party, so true doesn't prove that
    // something has changed.
    _isUpdateStatus = true;
    SoundManager::instance()->StopBGM(true, 1);
}

void BattleLoseResult::FinishClose() {
    WindowBase::FinishClose();
    // If the window closes without a call of Choose, `_isRetry` is still false and the callback is
    // told that the player gives up.
    _callback(_isRetry, _isUpdateStatus);
}

}
