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
void FillCommonFields(Game& game, solvane::ClientAPI::ApiResponseStructBase& reply);
void CallAccepted(Game& game, solvane::ClientAPI::EndpointRef api, const std::string& body);
template <class Api> void CallWith(Game& game, const Asked<Api>& api, typename Api::Reply reply) {
    FillCommonFields(game, reply);
    CallAccepted(game, api, engine::ToJson(reply));
}

// Feeds all of them to new endpoints from `make`. What can't be read must leave `state` as it was; what can
// must leave the game `sound`.
void FeedSpoiltReplies(Game& game, const std::string& json,
                       engine::FunctionRef<solvane::ClientAPI::EndpointRef()> make,
                       engine::FunctionRef<std::string()> state, engine::FunctionRef<void()> sound);
