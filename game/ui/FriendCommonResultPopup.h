#pragma once

#include "game/net/api/ClientAPIBase.h"

namespace solvane {

// Tells what came of something between two players.
struct FriendCommonResultPopup {
    struct InitData {
        std::string title_text, body_text;
        // Of the table "FriendMenu"; stands below the text.
        std::string warning_key;
        Callback<> finish_close_event;
    };

    // Why the server refuses something between them. The title is a key of the table "FriendMenu".
    static InitData CreateErrorInitData(int code, const std::string& titleKey);
    // Done when the player has closed it.
    static Task<> Open(InitData data);
};

namespace detail {
Task<bool> AskFriendship(ClientAPI::EndpointRef api, std::string titleKey);
}

// Asks the server for something between two players, by friend code. Without an answer nothing has changed,
// or nobody knows; the player has then been told why.
//
//     if (co_await ChangeFriendship<ClientAPI::FriendApplyAPI>("FRIEND_REQUEST", code)) …
template <class Api, class Codes>
Task<std::shared_ptr<const typename Api::Reply>> ChangeFriendship(std::string titleKey, Codes codes) {
    const auto api = std::make_shared<Api>();
    api->SetRequestParam(std::move(codes));
    if (!co_await detail::AskFriendship(api, std::move(titleKey))) co_return nullptr;
    co_return std::static_pointer_cast<const typename Api::Reply>(api->ClientAPI::Endpoint::response());
}

// Asks somebody to be the player's friend, and tells what came of it.
Task<> ApplyToFriend(int64_t code);

}
