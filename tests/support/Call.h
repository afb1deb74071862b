#pragma once

#include "game/net/api/ClientAPIManager.h"
#include "tests/support/Game.h"

// An endpoint that a test asks.
template <class Api> struct Asked {
    solvane::ClientAPI::EndpointRef endpoint;
    Api* operator->() const { return static_cast<Api*>(endpoint.get()); }
    operator const solvane::ClientAPI::EndpointRef&() const { return endpoint; }
};

// With its request filled in.
template <class Api, class... Args> Asked<Api> Asking(Args... args) {
    using solvane::ClientAPI::Endpoint;
    if constexpr (std::constructible_from<Api, Args...>) {
        return {solvane::ClientAPI::EndpointRef(static_cast<Endpoint*>(new Api(std::move(args)...)))};
    } else {
        auto* api = new Api;
        Asked<Api> asked{solvane::ClientAPI::EndpointRef(static_cast<Endpoint*>(api))};
        // Some setters are spelt so.
        if constexpr (requires { api->SetRquestParam(std::move(args)...); })
            api->SetRquestParam(std::move(args)...);
        else
            api->SetRequestParam(std::move(args)...);
        return asked;
    }
}

// The same for Call, whatever the endpoint.
const solvane::ClientAPI::ApiResponseStructBase* CallEndpoint(Game& game, solvane::ClientAPI::EndpointRef api,
                                                              std::string* error);

// Sends an endpoint's request and gives its reply, which lives as long as the game; none when the callers
// heard of an error, which is then in `error`.
template <class Api>
const typename Api::Reply* Call(Game& game, const Asked<Api>& api, std::string* error = nullptr) {
    return static_cast<const typename Api::Reply*>(CallEndpoint(game, api, error));
}
