/*
 * Sends a gacha request and recovers from a failure in a fixed order: first the notice, which
 * waits for the player's answer, then a reload of the user data.
 */
#include "game/menus/gacha/GachaRequest.h"

#include "game/core/UIManager.h"
#include "game/net/api/UserInfoAPI.h"

namespace solvane {

static Task<> TellOfEnd(bool is_over) {
    CommonWindowInitData news("GachaMenu", "GACHA", is_over ? "GACHA_OVER" : "GACHA_CHANGED");
    news._button1Parameter._key = "CLOSE";
    news._button2Parameter._enable = false;
    co_await UIManager::instance()->Ask(std::move(news));
}

Task<bool> SendGachaRequest(GachaInfo gacha, ClientAPI::EndpointPtr api) {
    const auto server = ClientAPI::ClientAPIManager::instance();
    const auto answer = co_await server->SendRequest(api);
    if (answer) co_return true;
    // Skips the notice if the failure was already reported; the reload below runs either way.
    if (!answer.playerInformed) co_await TellOfEnd(gacha.IsOver());
    auto player = std::make_shared<ClientAPI::GetUserInfoAPI>();
    player->SetRequestUserData(ClientAPI::GetUserInfoAPI::All);
    co_await server->SendRequired(server, player);
    co_return false;
}

}
