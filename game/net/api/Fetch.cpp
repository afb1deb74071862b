#include "game/net/api/Fetch.h"

#include "game/net/api/UserInfoAPI.h"

namespace solvane {

Task<bool> detail::Ask(ClientAPI::EndpointRef api, bool isChange) {
    if (co_await ClientAPI::ClientAPIManager::instance()->Ask(api)) co_return true;
    if (isChange) co_await RefreshPlayer();
    co_return false;
}

Task<> RefreshPlayer() {
    const auto server = ClientAPI::ClientAPIManager::instance();
    auto news = std::make_shared<ClientAPI::GetUserInfoAPI>();
    news->SetRequestUserData(ClientAPI::GetUserInfoAPI::All);
    return server->Insist(server, news);
}

}
