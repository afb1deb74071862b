#include "game/menus/home/DailyLogin.h"

#include "game/core/MenuScene.h"
#include "game/core/MenuSceneBase.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/TimeUtility.h"

namespace solvane {

// Tells the server that the player is playing today. Returns whether this was the first login of the day, or
// nullopt if the server doesn't answer.
static Task<std::optional<bool>> LogIn(bool to_title_error) {
    auto api = std::make_shared<ClientAPI::LoginBonusAPI>();
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, to_title_error))
        co_return std::nullopt;
    if (api->response()->newDay) SaveDataManager::instance()->Save();
    co_return api->response()->newDay;
}

Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display) {
    auto lock = CustomButton::LockInput(in_asker);
    // If the server doesn't answer, the next login brings the bonuses.
    if (!co_await LogIn(true)) co_return;
    lock = nullptr;
    // Stop if the screen that called this function is gone, for example because the player returned to the
    // title. The home screen then shows the bonuses on the next visit.
    if (!in_asker) throw Cancelled();
    auto& bonuses = GameDataAccessor::instance()->temp->loginBonusRewardList;
    if (bonuses.empty()) co_return;
    co_await MenuManager::instance()->ShowMenuModal(
        MenuScene::LoginBonus,
        std::make_shared<LoginBonusMenuScene::InitParameter>(std::exchange(bonuses, {})), in_show_display);
}

Task<> CheckGameDay(Ref<MenuSceneBase> in_menu) {
    using SystemUtility::GameDay;
    const int64_t last = GameDataAccessor::instance()->system->last_login_time;
    if (last > 0 && GameDay(last) == GameDay(GameNowMilliseconds())) co_return;
    const std::optional<bool> is_new_day = co_await LogIn(false);
    if (!is_new_day || !in_menu) throw Cancelled();
    if (!*is_new_day) co_return;
    CommonWindowInitData news("Menu", "LOGIN_POPUP_TITLE", "LOGIN_POPUP_TEXT");
    news._button1Parameter._key = "OK";
    news._button1Parameter._cueName = "se_sys_menu_choose_01";
    news._button2Parameter._enable = false;
    co_await UIManager::instance()->Ask(std::move(news), CommonWindow::WindowType::Small);
    in_menu->Close();
    // Cancel the player's action only when the menu is gone. Otherwise the player could start another action
    // in the closing menu.
    co_await Until([in_menu] { return !in_menu; });
    throw Cancelled();
}

}
