#pragma once

#include "game/net/api/ClientAPIManager.h"
#include "tests/support/Game.h"

// The same for Call, whatever the endpoint.
const solvane::ClientAPI::ApiResponseStructBase* CallEndpoint(Game& game, solvane::ClientAPI::EndpointRef api,
                                                              std::string* error);

// Sends an endpoint's request and gives its reply, which lives as long as the game; none when the callers
// heard of an error, which is then in `error`.
template <class Api>
const typename Api::Reply* Call(Game& game, std::shared_ptr<Api> api, std::string* error = nullptr) {
    return static_cast<const typename Api::Reply*>(CallEndpoint(game, std::move(api), error));
}

// An endpoint with its request filled in.
template <class Api, class... Args> std::shared_ptr<Api> Asking(Args... args) {
    auto api = std::static_pointer_cast<Api>(engine::NewValue<Api>());
    // Some setters are spelt so.
    if constexpr (requires { api->SetRquestParam(std::move(args)...); })
        api->SetRquestParam(std::move(args)...);
    else
        api->SetRequestParam(std::move(args)...);
    return api;
}
