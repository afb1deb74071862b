#pragma once

#include "engine/files/Json.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Call.h"

// Damaged versions of a reply: cut short, with values that are missing, of another type or out of range, and
// with unknown names.
std::vector<std::string> MalformedReplies(const std::string& json);

// Waits for a pop-up that can be answered. Null if none opens.
engine::Ref<solvane::CommonWindow> WaitForPopup(Game& game);

// Sends a request that the server answers with `body`, or with its usual reply if `body` is empty. Closes the
// error message if one opens. Returns whether the request succeeded.
bool CallWithRawReply(Game& game, solvane::ClientAPI::EndpointPtr api, const std::string& body);

// Gives valid values to the fields that all replies share.
void FillCommonFields(Game& game, solvane::ClientAPI::ApiResponseStructBase& reply);
void CallAccepted(Game& game, solvane::ClientAPI::EndpointPtr api, const std::string& body);
template <class Api>
void CallWithReply(Game& game, const PreparedRequest<Api>& api, typename Api::Reply reply) {
    FillCommonFields(game, reply);
    CallAccepted(game, api, engine::ToJson(reply));
}

// Damages the reply `json` in many ways. For each damaged version, sends a request from `make` that the
// server answers with this version. If the game refuses the reply, `state` must stay the same. Otherwise
// `sound` checks that the game's data is valid.
void CheckMalformedReplies(Game& game, const std::string& json,
                           engine::FunctionRef<solvane::ClientAPI::EndpointPtr()> make,
                           engine::FunctionRef<std::string()> state, engine::FunctionRef<void()> sound);
