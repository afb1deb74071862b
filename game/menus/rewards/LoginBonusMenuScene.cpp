/*
 * Runs the login bonuses one after another as a chain of coroutines: Begin loads what all bonuses
 * share, Show swaps the sheet and background, and Present leads through the steps of one bonus.
 * The steps wait on nextTap_, which both buttons complete, with true to go on and with false to
 * skip. A skip ends only the current bonus, and Begin goes on with the next one. Loading is
 * limited in time, so the menu still moves on when a load hangs.
 */
#include "game/menus/rewards/LoginBonusMenuScene.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/rewards/LoginBonusCharacterAction.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "game/menus/rewards/LoginBonusSheet.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

static constexpr const char* CONTROLLER_NAME = "LoginBonusMenu";
static constexpr const char* musicSheet = "Sound/bgm_log_in_bonus";
static constexpr const char* soundSheet = "Sound/login_bonus";
static constexpr const char* normalBackground = "Assets/2D/Texture/LoginBonusMenu/LoginBonusMenu_Bg_00.tga";

LoginBonusMenuScene::LoginBonusMenuScene() : _character_controller(Make<LoginBonusCharacterAction>()) {}

bool LoginBonusMenuScene::LoginBonusInfo::IsNormal() const {
    return master->layout_type == LoginBonusLayoutType::Normal;
}

// Leaves out bonuses without a row in the master data, so later steps can use `master` without a
// check. Without an init parameter the list is empty, and Begin closes the menu at once.
std::vector<LoginBonusMenuScene::LoginBonusInfo> LoginBonusMenuScene::ReceiveLoginBonusData() {
    std::vector<LoginBonusInfo> bonuses;
    const auto parameter = MenuManager::instance()->GetSceneInitParameter<InitParameter>();
    if (!parameter) return bonuses;
    for (const ClientAPI::LoginBonusData& bonus : parameter->login_bonus_reward_list)
        if (auto master = MasterDataAccessor::instance()->GetLoginBonusMaster(bonus.loginBonusId))
            bonuses.push_back({bonus, master});
    // The highest priority comes first, and equal priorities keep the order of the parameter's
    // list. Priorities 1, 5, 5 give the second bonus, the third, then the first.
    std::ranges::stable_sort(bonuses, std::greater(),
                             [](const LoginBonusInfo& info) { return info.master->display_priority; });
    return bonuses;
}

Task<> LoginBonusMenuScene::Begin() {
    // While this menu is open, the back key only shows a message. Afterwards the key works in the menu below
    // again.
    AndroidBackKeyManager::instance()->AddEvent(
        {this, [] { UIManager::instance()->ShowInoperableMessage(); }});
    const auto bonuses = ReceiveLoginBonusData();
    if (bonuses.empty()) co_return Close();
    // The tables load one by one, each with its own time limit of 5 seconds, so in the worst case
    // this takes about 20 seconds.
    for (const char* table : {"Menu", "ItemName", "LoginBonusName", "LoginBonusTalk"})
        co_await Attempt(LocalizeManager::instance()->LoadStringTableAsync(table));
    // The handlers read nextTap_ when the tap comes, not now. So they reach the source of the
    // current step, although each step replaces it.
    _any_input_button->AddClickEvent({this, [this] { nextTap_.SetResult(true); }});
    _skip_button->AddClickEvent({this, [this] { nextTap_.SetResult(false); }});
    ShowButtons(false, false);
    Open();
    for (const char* sheet : {musicSheet, soundSheet})
        SoundManager::instance()->LoadCRI(sheet);
    SoundManager::instance()->PlayStreamCRI("sv_bgm_log_in_bonus", musicSheet, true, true, 1);
    SoundManager::instance()->PlayCRI("se_sys_login_bonus", soundSheet, false);
    // If the character isn't ready in time, the menu goes on, and Present leaves out the messages
    // for as long as IsThere is false.
    co_await Attempt(_character_controller->CreateCharacter());
    SetControllerData();
    for (const LoginBonusInfo& info : bonuses) {
        // Don't use `co_await shown`: if this bonus failed, the exception would skip the remaining bonuses.
        const Task<> shown = Show(info);
        co_await Until([shown] { return shown.IsDone(); });
    }
    Close();
}

Task<> LoginBonusMenuScene::Attempt(Task<> step) {
    // In seconds. The caller doesn't learn whether the step finished, failed or ran out of time,
    // so code that depends on the result must check for itself.
    constexpr double patience = 5;
    co_await Until(
        [step, end = Time::UnscaledNow() + patience] { return step.IsDone() || Time::UnscaledNow() >= end; });
}

Task<> LoginBonusMenuScene::Show(LoginBonusInfo info) {
    // From the second bonus on, the sheet of the previous one is usually still visible and has to
    // leave first. There is none if that bonus was skipped while its background loaded.
    if (_login_bonus_sheet) {
        co_await _sheetAnimation->PlayToEnd("Out");
        ReleaseLoginBonusSheet();
    }
    co_await CreateLoginBonusSheet(info);
    // If the player skips the bonus while the background loads, remove the sheet, which isn't visible yet.
    if (!co_await UnlessSkipped(Attempt(ShowBackground(info)))) co_return ReleaseLoginBonusSheet();
    _sheetAnimation->Play("In");
    co_await Present(info);
    ShowButtons(false, false);
    co_await _character_controller->CloseMessage();
}

// Empties the member first, so that Show finds no sheet the next time. Call this only while there
// is a sheet, as the reference is used without a check.
void LoginBonusMenuScene::ReleaseLoginBonusSheet() {
    SceneObject::Remove(&std::exchange(_login_bonus_sheet, {})->object());
}

Task<> LoginBonusMenuScene::CreateLoginBonusSheet(LoginBonusInfo info) {
    const bool is_long = info.master->layout_type == LoginBonusLayoutType::Horizontal;
    _login_bonus_sheet = co_await SystemUtility::InstantiateAssetObject<LoginBonusSheet>(
        is_long ? "LoginBonusSheetHorizontal" : "LoginBonusSheetGrid", _login_bonus_sheet_root);
    _login_bonus_sheet->Initialize(*info.master, info.bonus.loginDays);
    // Today's cell is highlighted without an animation, so the highlight is already there when the
    // sheet comes in.
    _login_bonus_sheet->PlayFocus(info.bonus.loginDays);
}

Task<> LoginBonusMenuScene::ShowBackground(LoginBonusInfo info) {
    // This isn't a coroutine: the character's place changes at once, and the returned task covers
    // only the picture.
    _character_place->SetActive(info.IsNormal());
    return ShowPicture(backgroundRequest_, info.IsNormal() ? normalBackground : info.master->background_id,
                       _login_bonus_sheet_background_image);
}

// The order is tap, first message, reward, tick, then second message and highlight of the next
// day. Each step that returns false ends the bonus here, and Show then tidies up the buttons and
// the message.
Task<> LoginBonusMenuScene::Present(LoginBonusInfo info) {
    const bool talks = info.IsNormal() && _character_controller->IsThere();
    const int day = info.bonus.loginDays;
    if (!co_await AwaitTap()) co_return;
    if (talks) {
        _character_controller->PlayMessage(true);
        if (!co_await AwaitTap()) co_return;
    }
    if (!co_await ShowReward(info)) co_return;
    const Task<> check = _login_bonus_sheet->PlayCheckAnim(day);
    // After a skip, the tick still plays to its end before the bonus is left, so the next sheet
    // doesn't interrupt it.
    if (!co_await UnlessSkipped(check)) co_return co_await check;
    int next = day + 1;
    // After day 3, the highlight moves to day 4. If day 7 is the last day of the daily bonus, the
    // ticks are cleared and day 1 is highlighted. Other bonuses don't start again, so they end
    // here.
    if (_login_bonus_sheet->IsLastDay(day)) {
        if (!info.IsNormal()) co_return;
        if (!co_await UnlessSkipped(_login_bonus_sheet->ResetProgress())) co_return;
        next = 1;
    }
    if (talks) _character_controller->PlayMessage(false);
    // Not awaited, so that the player can tap on before the highlight has finished.
    _login_bonus_sheet->PlayFocusAnim(next).Forget();
    co_await AwaitTap();
}

Task<bool> LoginBonusMenuScene::ShowReward(LoginBonusInfo info) {
    const auto popup = _login_bonus_reward_item_popup;
    ShowButtons(false, false);
    popup->Initialize({{}, info.bonus.rewardList});
    SoundManager::instance()->PlayCRI("se_sys_login_bonus_item", soundSheet, false);
    const Choice choice = co_await popup->Ask();
    popup->Close();
    // Waits until the popup has closed, so that it doesn't cover the tick that follows.
    co_await Until([popup] { return !popup->IsClosing(); });
    co_return choice != Choice::Other;
}

Task<bool> LoginBonusMenuScene::AwaitTap() {
    ShowButtons(true, true);
    // A fresh source for each wait. Otherwise the tap that ended the previous step would end this
    // one too.
    nextTap_ = {};
    return nextTap_.task();
}

// Only the skip button is visible here, so a completed nextTap_ means a skip whatever its value.
// If the step and the skip are both done at the same check, the skip wins. The step itself isn't
// stopped, which is why Present can still await it.
Task<bool> LoginBonusMenuScene::UnlessSkipped(Task<> step) {
    ShowButtons(false, true);
    nextTap_ = {};
    co_await Until([step, skip = nextTap_] { return step.IsDone() || skip.IsDone(); });
    co_return !nextTap_.IsDone();
}

void LoginBonusMenuScene::ShowButtons(bool any_input, bool skip) {
    _any_input_button->object().SetActive(any_input);
    _skip_button->object().SetActive(skip);
}

void LoginBonusMenuScene::SetControllerData() {
    auto data = ControllerData::New(KeyGuideType::TutorialMask, CONTROLLER_NAME);
    data->SetUICommonButton(ControllerData::UICommonType::Decide, _any_input_button);
    data->SetUICommonButton(ControllerData::UICommonType::Sort, _skip_button, &_skip_button->object());
    data->SetFinished();
}

void LoginBonusMenuScene::OnFrame() { _character_controller->Update(Time::Delta()); }

// Undoes what Begin has set up, under the same controller and sheet names. Either manager may be
// gone by now, so both are checked.
void LoginBonusMenuScene::OnRemove() {
    _character_controller->Release();
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(CONTROLLER_NAME);
    const auto sound = SoundManager::instance();
    if (!sound) return;
    sound->StopCRI();
    for (const char* sheet : {musicSheet, soundSheet})
        sound->UnloadCRI(sheet);
}

}
