#include "game/menus/rewards/LoginBonusMenuScene.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "game/menus/rewards/LoginBonusSheet.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

static constexpr const char* CONTROLLER_NAME = "LoginBonusMenu";
static constexpr const char* musicSheet = "Sound/bgm_log_in_bonus";
static constexpr const char* soundSheet = "Sound/login_bonus";

std::vector<LoginBonusMenuScene::LoginBonusInfo> LoginBonusMenuScene::ReceiveLoginBonusData() {
    std::vector<LoginBonusInfo> bonuses;
    const auto parameter = MenuManager::instance()->GetSceneInitParameter<InitParameter>();
    if (!parameter) return bonuses;
    for (const ClientAPI::LoginBonusData& bonus : parameter->login_bonus_reward_list)
        if (auto master = MasterDataAccessor::instance()->GetLoginBonusMaster(bonus.loginBonusId))
            bonuses.push_back({bonus, master});
    std::ranges::stable_sort(bonuses, std::greater(),
                             [](const LoginBonusInfo& info) { return info.master->display_priority; });
    return bonuses;
}

Task<> LoginBonusMenuScene::Begin() {
    // It lasts as long as the menu: whoever is below has the key again afterwards.
    AndroidBackKeyManager::instance()->AddEvent(
        {this, [] { UIManager::instance()->ShowInoperableMessage(); }});
    const auto bonuses = ReceiveLoginBonusData();
    if (bonuses.empty()) co_return Close();
    for (const char* table : {"Menu", "LoginBonusName", "ItemName"})
        co_await LocalizeManager::instance()->LoadStringTableAsync(table);
    _any_input_button->AddClickEvent({this, [this] { tap_.SetResult(true); }});
    _skip_button->AddClickEvent({this, [this] { tap_.SetResult(false); }});
    SetControllerData();
    Open();
    for (const char* sheet : {musicSheet, soundSheet})
        SoundManager::instance()->LoadCRI(sheet);
    SoundManager::instance()->PlayStreamCRI("sv_bgm_log_in_bonus", musicSheet, true, true, 1);
    SoundManager::instance()->PlayCRI("se_sys_login_bonus", soundSheet, false);
    for (const LoginBonusInfo& info : bonuses)
        co_await Show(info);
    Close();
}

Task<> LoginBonusMenuScene::Show(LoginBonusInfo info) {
    co_await CreateLoginBonusSheet(info);
    const int day = info.bonus.loginDays;
    _login_bonus_sheet->PlayFocus(day);
    co_await _sheetAnimation->PlayToEnd("In");
    if (co_await AwaitTap()) {
        _login_bonus_reward_item_popup->Initialize({{}, info.bonus.rewardList});
        SoundManager::instance()->PlayCRI("se_sys_login_bonus_item", soundSheet, false);
        const Choice choice = co_await _login_bonus_reward_item_popup->Ask();
        _login_bonus_reward_item_popup->Close();
        if (choice != Choice::Other) {
            co_await _login_bonus_sheet->PlayCheckAnim(day);
            if (!_login_bonus_sheet->IsLastDay(day)) {
                co_await _login_bonus_sheet->PlayFocusAnim(day + 1);
                co_await AwaitTap();
            }
        }
    }
    co_await _sheetAnimation->PlayToEnd("Out");
}

Task<> LoginBonusMenuScene::CreateLoginBonusSheet(LoginBonusInfo info) {
    if (_login_bonus_sheet) SceneObject::Remove(&_login_bonus_sheet->object());
    const bool is_long = info.master->layout_type == LoginBonusLayoutType::Horizontal;
    const auto made = co_await SystemUtility::CreateAssetObject(
        is_long ? "LoginBonusSheetHorizontal" : "LoginBonusSheetGrid", _login_bonus_sheet_root);
    _login_bonus_sheet = &made->Need<LoginBonusSheet>();
    _login_bonus_sheet->Initialize(*info.master, info.bonus.loginDays);
    const bool is_normal = info.master->layout_type == LoginBonusLayoutType::Normal;
    co_await ShowPicture({}, is_normal ? "" : info.master->background_id,
                         _login_bonus_sheet_background_image);
}

Task<bool> LoginBonusMenuScene::AwaitTap() {
    tap_ = {};
    return tap_.task();
}

void LoginBonusMenuScene::SetControllerData() {
    auto data = ControllerData::New(KeyGuideType::TutorialMask, CONTROLLER_NAME);
    data->SetUICommonButton(ControllerData::UICommonType::Decide, _any_input_button);
    data->SetUICommonButton(ControllerData::UICommonType::Sort, _skip_button, &_skip_button->object());
    data->SetFinished();
}

void LoginBonusMenuScene::OnRemove() {
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(CONTROLLER_NAME);
    const auto sound = SoundManager::instance();
    if (!sound) return;
    sound->StopCRI();
    for (const char* sheet : {musicSheet, soundSheet})
        sound->UnloadCRI(sheet);
}

}
