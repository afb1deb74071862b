#pragma once

#include "game/net/api/ClientAPIManager.h"

namespace solvane {

namespace detail {
// False when there was no answer. With `isChange`, the player's data is then as the server has it.
Task<bool> Ask(ClientAPI::EndpointRef api, bool isChange);

template <class Api, class... Parts>
Task<std::shared_ptr<const typename Api::Reply>> Ask(bool isChange, Parts... parts) {
    const auto api = std::make_shared<Api>();
    // Some setters are spelt so, and some requests need none.
    if constexpr (requires { api->SetRequestParamData(std::move(parts)...); })
        api->SetRequestParamData(std::move(parts)...);
    else if constexpr (requires { api->SetRquestParam(std::move(parts)...); })
        api->SetRquestParam(std::move(parts)...);
    else if constexpr (sizeof...(Parts) > 0)
        api->SetRequestParam(std::move(parts)...);
    if (!co_await Ask(api, isChange)) co_return nullptr;
    co_return std::static_pointer_cast<const typename Api::Reply>(api->ClientAPI::Endpoint::response());
}
}

// The player's data as the server has it, when an answer that may have changed it was lost.
Task<> RefreshPlayer();

// What the server answers, or nothing when it refuses or can't be reached; the player has been told.
//
//     if (const auto presents = co_await Fetch<ClientAPI::PresentListAPI>(0, 99))
//     _list->Set(presents->items);
template <class Api, class... Parts> auto Fetch(Parts... parts) {
    return detail::Ask<Api>(false, std::move(parts)...);
}

// The same for what changes something. A reply that is lost leaves open whether it did: the player's data is
// then fetched anew, so whoever shows it shows it again afterwards, whatever came of it.
template <class Api, class... Parts> auto Change(Parts... parts) {
    return detail::Ask<Api>(true, std::move(parts)...);
}

}
