/*
 * Records a request on its way to the game's server. A temporary HTTPS listener keeps a copy and
 * passes the request on, so the game still gets a real answer.
 */
#include "tests/support/CaptureRequest.h"

#include "engine/files/DataFolder.h"
#include "game/net/api/APIUtility.h"

using namespace solvane::ClientAPI;

localserver::ServerRequest CaptureRequest(Game& game, engine::FunctionRef<EndpointPtr()> make) {
    std::optional<localserver::ServerRequest> heard;
    localserver::HttpsServer listener(
        engine::DataFolder::Path("server"), [&](const localserver::ServerRequest& request) {
            heard = request;
            return game.server.api.Answer(request, request.path.substr(std::strlen("/api")));
        });
    std::string host = ApiSettings::Get().host;
    // The host is changed only while `make` creates the endpoint. Other endpoints created later
    // use the usual host again.
    ApiSettings::SetHost(listener.Url().substr(std::strlen("https://")) + "/api");
    EndpointPtr api = make();
    ApiSettings::SetHost(host);
    ClientAPIManager::instance()->Send(api, {});
    if (!game.Until([&] { return !ClientAPIManager::instance()->isRequestExist(); }) || !heard)
        throw engine::Error("the game sent no request");
    return *heard;
}
