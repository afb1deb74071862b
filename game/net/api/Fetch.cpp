#include "game/net/api/Fetch.h"

#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/UserInfoAPI.h"

namespace solvane {

Task<bool> detail::SendRequest(ClientAPI::EndpointPtr api, bool isChange) {
    if (co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return true;
    if (isChange) co_await RefreshPlayer();
    co_return false;
}

// Whether the player is in a field in free mode.
static bool IsWalkingFreely() {
    const auto scene = SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_;
    return scene == SceneManager::Scene::MAIN && GameDataAccessor::instance()->IsFreeMode();
}

Task<> RefreshPlayer() {
    const auto server = ClientAPI::ClientAPIManager::instance();
    const bool is_free = IsWalkingFreely();
    auto news = std::make_shared<ClientAPI::GetUserInfoAPI>();
    news->SetRequestUserData(ClientAPI::GetUserInfoAPI::All);
    co_await server->SendRequired(server, news);
    // In free mode, remove the story's quest, which the reply has added to the current quests.
    if (is_free) GameDataAccessor::instance()->CurrentQuestClearWithFreeMode();
}

}
