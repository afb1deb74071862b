#pragma once

#include "game/net/api/ClientAPIManager.h"
#include "tests/support/Game.h"

// A request that is ready to be sent to the server. The type contains the endpoint's class `Api`, so that
// `Call` knows the type of the reply.
template <class Api> struct PreparedRequest {
    solvane::ClientAPI::EndpointPtr endpoint;
    Api* operator->() const { return static_cast<Api*>(endpoint.get()); }
    operator const solvane::ClientAPI::EndpointPtr&() const { return endpoint; }
};

// Creates a request to the endpoint `Api`. `args` are the parameters of the request.
template <class Api, class... Args> PreparedRequest<Api> NewRequest(Args... args) {
    using solvane::ClientAPI::Endpoint;
    if constexpr (std::constructible_from<Api, Args...>) {
        return {solvane::ClientAPI::EndpointPtr(static_cast<Endpoint*>(new Api(std::move(args)...)))};
    } else {
        auto* api = new Api;
        PreparedRequest<Api> request{solvane::ClientAPI::EndpointPtr(static_cast<Endpoint*>(api))};
        // Some endpoints spell their setter like this.
        if constexpr (requires { api->SetRquestParam(std::move(args)...); })
            api->SetRquestParam(std::move(args)...);
        else
            api->SetRequestParam(std::move(args)...);
        return request;
    }
}

// The part of `Call` that is the same for all endpoints.
const solvane::ClientAPI::ApiResponseStructBase* CallEndpoint(Game& game, solvane::ClientAPI::EndpointPtr api,
                                                              std::string* error);

// Sends an endpoint's request and returns the reply, which lives as long as the game. After an error it
// returns null and sets `error` to the error code.
template <class Api>
const typename Api::Reply* Call(Game& game, const PreparedRequest<Api>& api, std::string* error = nullptr) {
    return static_cast<const typename Api::Reply*>(CallEndpoint(game, api, error));
}
