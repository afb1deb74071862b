#include "game/menus/home/DailyLogin.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyLoginAPI.h"

namespace solvane {

Task<> DailyLogin(Ref<Object> in_asker, Callback<bool> in_show_display) {
    auto api = std::make_shared<ClientAPI::LoginBonusAPI>();
    // Without an answer the next return brings it.
    if (!co_await ClientAPI::ClientAPIManager::instance()->Ask(api, true)) co_return;
    const ClientAPI::ResponseLoginBonusData& reply = *api->response();
    auto& bonuses = GameDataAccessor::instance()->temp->loginBonusRewardList;
    if (reply.newDay) {
        bonuses = reply.loginBonusRewardList;
        SaveDataManager::instance()->Save();
    }
    // Whoever has left for the title meanwhile sees them when he comes back.
    if (!in_asker) throw Cancelled();
    if (bonuses.empty()) co_return;
    co_await MenuManager::instance()->Visit(
        MenuScene::LoginBonus,
        std::make_shared<LoginBonusMenuScene::InitParameter>(std::exchange(bonuses, {})), in_show_display);
}

}
