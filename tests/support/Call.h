#pragma once

#include "game/net/api/ClientAPIManager.h"
#include "tests/support/Game.h"

// Sends an endpoint's request and gives its reply; none when the callers heard of an error, which is then in
// `error`.
template <class Api> std::shared_ptr<const typename Api::Reply> Call(Game& game, std::shared_ptr<Api> api,
                                                                     std::string* error = nullptr) {
    std::shared_ptr<const typename Api::Reply> reply;
    bool answered = false;
    solvane::ClientAPI::ClientAPIManager::instance()->Request(
        api,
        [&](const typename Api::Reply& answer) {
            reply = std::make_shared<typename Api::Reply>(answer);
            answered = true;
        },
        [&](const solvane::ClientAPI::ErrorResponce& refused) {
            if (error) *error = refused.code;
            answered = true;
        });
    if (!game.Until([&] { return answered; }))
        throw engine::Error("{} was not answered", api->GetRequestPath());
    game.Frames(1);
    return reply;
}

// An endpoint with its request filled in.
template <class Api, class... Args> std::shared_ptr<Api> Asking(Args... args) {
    auto api = std::make_shared<Api>();
    // Some setters are spelt so.
    if constexpr (requires { api->SetRquestParam(std::move(args)...); })
        api->SetRquestParam(std::move(args)...);
    else
        api->SetRequestParam(std::move(args)...);
    return api;
}
