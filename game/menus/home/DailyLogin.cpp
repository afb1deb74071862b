#include "game/menus/home/DailyLogin.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/ServerDays.h"

namespace solvane {

Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display) {
    auto api = std::make_shared<ClientAPI::LoginBonusAPI>();
    // Without an answer the next return brings it.
    if (!co_await ClientAPI::ClientAPIManager::instance()->Ask(api, true)) co_return;
    const ClientAPI::ResponseLoginBonusData& reply = *api->response();
    const auto data = GameDataAccessor::instance();
    data->system->user.time_sale_list_ = reply.timeSaleIdList;
    auto& bonuses = data->temp->loginBonusRewardList;
    if (reply.newDay) {
        bonuses = reply.loginBonusRewardList;
        data->system->last_login_time = reply.timestamp;
        SystemUtility::UpdateGameDataByDateUpdate();
        SaveDataManager::instance()->Save();
    }
    // Whoever has left for the title meanwhile sees them when he comes back.
    if (!in_asker) throw Cancelled();
    if (bonuses.empty()) co_return;
    TaskSource<> left;
    MenuSceneCallbacks callbacks;
    callbacks._onOpendEvent = [in_show_display] { in_show_display(false); };
    callbacks._onCloseEvent = [in_show_display] { in_show_display(true); };
    callbacks._onEndEvent = [left](MenuScene, const MenuSceneResultParameterRef&) { left.SetResult(); };
    MenuManager::instance()->Open(
        MenuScene::LoginBonus, std::move(callbacks),
        std::make_shared<LoginBonusMenuScene::InitParameter>(std::exchange(bonuses, {})));
    co_await left.task();
}

}
