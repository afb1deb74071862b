#pragma once

#include "engine/files/Json.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Call.h"

// What may come in place of a reply: cut short, with each value missing, of another type or out of all
// bounds, and with names that nobody knows.
std::vector<std::string> SpoiltReplies(const std::string& json);

// The pop-up that shows, once it can be answered; none when there is none for a long time.
engine::Ref<solvane::CommonWindow> ShownWindow(Game& game);

// Sends a request that is answered with this body. False when the player was told of an error, and the caller
// with him.
bool CallAnswered(Game& game, solvane::ClientAPI::EndpointRef api, const std::string& body);

// The same with a reply whose common fields are in order.
template <class Api> void CallWith(Game& game, std::shared_ptr<Api> api, typename Api::Reply reply) {
    reply.code = "0";
    reply.masterVersion = game.server.Master().version;
    reply.resourceVersion = game.server.api.resourceVersion;
    if (!CallAnswered(game, api, engine::ToJson(reply))) throw engine::Error("the reply was refused");
}

// Feeds all of them to new endpoints from `make`. What can't be read must leave `state` as it was; what can
// must leave the game `sound`.
template <class Make, class State, class Sound>
void FeedSpoiltReplies(Game& game, const std::string& json, Make make, State state, Sound sound) {
    for (const std::string& body : SpoiltReplies(json)) {
        CAPTURE(body);
        auto before = state();
        if (CallAnswered(game, make(), body))
            sound();
        else
            CHECK(state() == before);
    }
}
