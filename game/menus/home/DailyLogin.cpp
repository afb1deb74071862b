#include "game/menus/home/DailyLogin.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/ServerDays.h"

namespace solvane {

Task<> DailyLogin(Callback<bool> in_show_display) {
    auto api = std::make_shared<ClientAPI::LoginBonusAPI>();
    // Without an answer the next return brings it.
    if (!co_await ClientAPI::ClientAPIManager::instance()->Ask(api, true) || !api->response()->newDay)
        co_return;
    const ClientAPI::ResponseLoginBonusData& reply = *api->response();
    GameDataAccessor::instance()->system->last_login_time = reply.timestamp;
    SystemUtility::UpdateGameDataByDateUpdate();
    SaveDataManager::instance()->Save();
    TaskSource<> left;
    MenuSceneCallbacks callbacks;
    callbacks._onOpendEvent = [in_show_display] { in_show_display(false); };
    callbacks._onCloseEvent = [in_show_display] { in_show_display(true); };
    callbacks._onEndEvent = [left](MenuScene, const MenuSceneResultParameterRef&) { left.SetResult(); };
    MenuManager::instance()->Open(
        MenuScene::LoginBonus, std::move(callbacks),
        std::make_shared<LoginBonusMenuScene::InitParameter>(reply.loginBonusRewardList));
    co_await left.task();
}

}
