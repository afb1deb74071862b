#pragma once

#include "engine/files/Json.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Call.h"

// What may come in place of a reply: cut short, with each value missing, of another type or out of all
// bounds, and with names that nobody knows.
inline std::vector<std::string> SpoiltReplies(const std::string& json) {
    std::vector<std::string> spoilt = {json.substr(0, json.size() / 2), json.substr(0, json.size() - 1), "[]",
                                       "7", json.substr(0, json.size() - 1) + ",\"unknown\":{\"a\":[1,{}]}}"};
    for (size_t colon = json.find("\":"); colon != std::string::npos; colon = json.find("\":", colon + 1)) {
        size_t begin = colon + 2, end = begin, name = json.rfind('"', colon - 1);
        bool text = false;
        for (int depth = 0; end < json.size(); ++end) {
            char c = json[end];
            if (c == '"' && json[end - 1] != '\\') text = !text;
            if (text) continue;
            if (depth == 0 && (c == ',' || c == '}' || c == ']')) break;
            depth += c == '{' || c == '[' ? 1 : c == '}' || c == ']' ? -1 : 0;
        }
        std::string before = json.substr(0, begin), after = json.substr(end);
        for (const char* value : {"null", "\"x\"", "{}", "[[]]", "[null,{},-5]", "-1", "2147483647",
                                  "-2147483648", "9223372036854775807", "1e300"})
            spoilt.push_back(before + value + after);
        spoilt.push_back(json.substr(0, name) + "\"unknown\":" + json.substr(begin));
    }
    return spoilt;
}

// Sends a request that is answered with this body. False when the player was told of an error, and the caller
// with him.
template <class Api> bool CallAnswered(Game& game, std::shared_ptr<Api> api, const std::string& body) {
    game.server.api.Make({.body = body});
    std::optional<bool> read;
    solvane::ClientAPI::ClientAPIManager::instance()->Request(
        api, [&](const typename Api::Reply&) { read = true; },
        [&](const solvane::ClientAPI::ErrorResponce&) { read = false; });
    auto openWindow = [&]() -> solvane::CommonWindow* {
        for (auto& window : engine::FindAll<solvane::CommonWindow>())
            if (window->IsActive() && !window->IsOpening() && !window->IsClosing()) return window.Get();
        return nullptr;
    };
    if (!game.Until([&] { return read || openWindow(); })) throw engine::Error("nobody answered");
    if (!read) {
        game.fingers.Click(*openWindow()->GetButton1());
        if (!game.Until([&] { return read && !openWindow(); }))
            throw engine::Error("the caller heard nothing");
    }
    return *read;
}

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
