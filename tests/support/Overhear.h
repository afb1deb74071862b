#pragma once

#include "engine/core/Error.h"
#include "engine/files/DataFolder.h"
#include "game/net/api/APIUtility.h"
#include "game/net/api/ClientAPIManager.h"
#include "tests/support/Game.h"

// What the game sends for the endpoint that `make` gives, as its server gets it.
template <class Make> localserver::ServerRequest Overhear(Game& game, Make make) {
    using namespace solvane::ClientAPI;
    std::optional<localserver::ServerRequest> heard;
    localserver::HttpsServer listener(
        engine::DataFolder::Path("server"), [&](const localserver::ServerRequest& request) {
            heard = request;
            return game.server.api.Answer(request, request.path.substr(std::strlen("/api")));
        });
    std::string host = ApiSettings::Get().host;
    ApiSettings::SetHost(listener.Url().substr(std::strlen("https://")) + "/api");
    auto api = make();
    ApiSettings::SetHost(host);
    ClientAPIManager::instance()->Request(api, {});
    if (!game.Until([&] { return !ClientAPIManager::instance()->isRequestExist(); }) || !heard)
        throw engine::Error("nothing was sent");
    return *heard;
}
