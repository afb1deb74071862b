#pragma once

#include "game/net/api/ClientAPIBase.h"

namespace solvane {

// Shows the result of a request that concerns another player, such as a friend request.
struct FriendCommonResultPopup {
    struct InitData {
        std::string title_text, body_text;
        // A key of the table "FriendMenu". Its text is added below the body.
        std::string warning_key;
        Callback<> finish_close_event;
    };

    // The texts for an error code from the server. The title is a key of the table "FriendMenu".
    static InitData CreateErrorInitData(int code, const std::string& titleKey);
    // Ends when the player has closed the pop-up.
    static Task<> Open(InitData data);
};

namespace detail {
Task<bool> AskFriendship(ClientAPI::EndpointPtr api, std::string titleKey);
}

// Sends a request about other players, given by their friend codes. Returns null if the request failed, or if
// it is unknown whether it succeeded. The player has then been told why.
//
//     if (co_await ChangeFriendship<ClientAPI::FriendApplyAPI>("FRIEND_REQUEST", code)) …
template <class Api, class Codes>
Task<std::shared_ptr<const typename Api::Reply>> ChangeFriendship(std::string titleKey, Codes codes) {
    const auto api = std::make_shared<Api>();
    api->SetRequestParam(std::move(codes));
    if (!co_await detail::AskFriendship(api, std::move(titleKey))) co_return nullptr;
    co_return std::static_pointer_cast<const typename Api::Reply>(api->ClientAPI::Endpoint::response());
}

// Sends a friend request, and shows the player its result.
Task<> ApplyToFriend(int64_t code);

}
