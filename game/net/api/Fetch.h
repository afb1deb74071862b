#pragma once

#include "game/net/api/ClientAPIManager.h"

namespace solvane {

namespace detail {
// Returns whether the request succeeded. `isChange` marks a request that changes the player's data on the
// server. If such a request fails, the player's data is fetched again before this function returns.
Task<bool> SendRequest(ClientAPI::EndpointPtr api, bool isChange);

template <class Api, class... Parts>
Task<std::shared_ptr<const typename Api::Reply>> SendRequest(bool isChange, Parts... parts) {
    const auto api = std::make_shared<Api>();
    // The endpoints' setters have three different names, and some requests need no setter.
    if constexpr (requires { api->SetRequestParamData(std::move(parts)...); })
        api->SetRequestParamData(std::move(parts)...);
    else if constexpr (requires { api->SetRquestParam(std::move(parts)...); })
        api->SetRquestParam(std::move(parts)...);
    else if constexpr (sizeof...(Parts) > 0)
        api->SetRequestParam(std::move(parts)...);
    if (!co_await SendRequest(api, isChange)) co_return nullptr;
    co_return std::static_pointer_cast<const typename Api::Reply>(api->ClientAPI::Endpoint::response());
}
}

// Fetches the player's data again, after a failed request that may have changed it on the server.
Task<> RefreshPlayer();

// Sends a request that changes nothing on the server. Returns the reply, or null if the server refuses the
// request or can't be reached. The player has then seen an error message, unless the endpoint leaves the
// error to its caller.
//
//     if (const auto presents = co_await Fetch<ClientAPI::PresentListAPI>(0, 99))
//         _list->Set(presents->items);
template <class Api, class... Parts> auto Fetch(Parts... parts) {
    return detail::SendRequest<Api>(false, std::move(parts)...);
}

// Like Fetch, for a request that changes something. The server may have carried out even a failed request, so
// the player's data is then fetched again. Callers must therefore update the screen even after a failure.
template <class Api, class... Parts> auto Change(Parts... parts) {
    return detail::SendRequest<Api>(true, std::move(parts)...);
}

}
