/*
 * Sends chosen or damaged replies through the game's real request path and reports how the game
 * takes them. `CheckMalformedReplies` gets the damaged texts from `MalformedReplies` and passes
 * each to `CallWithRawReply`, which also answers an error pop-up if one appears.
 */
#include "tests/support/Replies.h"

// Expects a JSON object with no space before its colons and nothing after its last brace. The
// result has five general variants and eleven more for each name, nested ones included, so {"a":1}
// gives 16.
std::vector<std::string> MalformedReplies(const std::string& json) {
    std::vector<std::string> spoilt = {json.substr(0, json.size() / 2), json.substr(0, json.size() - 1), "[]",
                                       "7", json.substr(0, json.size() - 1) + ",\"unknown\":{\"a\":[1,{}]}}"};
    for (size_t colon = json.find("\":"); colon != std::string::npos; colon = json.find("\":", colon + 1)) {
        size_t begin = colon + 2, end = begin, name = json.rfind('"', colon - 1);
        bool text = false;
        // Finds the end of the value. In {"a":[1,2],"b":3} the comma inside the list is at depth 1
        // and is passed over, and the one after the list is at depth 0 and ends the value.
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
        // Renames the field but keeps its value, so that the reply lacks the original name.
        spoilt.push_back(json.substr(0, name) + "\"unknown\":" + json.substr(begin));
    }
    return spoilt;
}

static engine::Ref<solvane::CommonWindow> OpenPopup() {
    // Skips windows that are still opening or closing.
    for (auto& window : engine::FindAll<solvane::CommonWindow>())
        if (window->IsActive() && !window->IsOpening() && !window->IsClosing()) return window;
    return nullptr;
}

engine::Ref<solvane::CommonWindow> WaitForPopup(Game& game) {
    game.Until([] { return bool(OpenPopup()); });
    return OpenPopup();
}

bool CallWithRawReply(Game& game, solvane::ClientAPI::EndpointPtr api, const std::string& body) {
    game.server.api.InjectFault({.body = body});
    // Stays empty until one of the two callbacks runs, which tells "no answer yet" apart from a
    // failure.
    std::optional<bool> read;
    solvane::ClientAPI::ClientAPIManager::instance()->Send(
        api, [&](const solvane::ClientAPI::ApiResponseStructBase&) { read = true; },
        [&](const solvane::ClientAPI::ErrorResponce&) { read = false; });
    if (!game.Until([&] { return read || OpenPopup(); })) throw engine::Error("the request got no reply");
    // A pop-up came before any callback. The caller hears of the result only after the button is
    // pressed, so wait for both the callback and the closed window.
    if (!read) {
        game.fingers.Click(*OpenPopup()->GetButton1());
        if (!game.Until([&] { return read && !OpenPopup(); }))
            throw engine::Error("the reply did not reach the caller");
    }
    return *read;
}

void FillCommonFields(Game& game, solvane::ClientAPI::ApiResponseStructBase& reply) {
    reply.code = "0";
    reply.masterVersion = game.server.Master().version;
    reply.resourceVersion = game.server.api.resourceVersion;
}

void CallAccepted(Game& game, solvane::ClientAPI::EndpointPtr api, const std::string& body) {
    if (!CallWithRawReply(game, api, body)) throw engine::Error("the reply was refused");
}

void CheckMalformedReplies(Game& game, const std::string& json,
                           engine::FunctionRef<solvane::ClientAPI::EndpointPtr()> make,
                           engine::FunctionRef<std::string()> state, engine::FunctionRef<void()> sound) {
    for (const std::string& body : MalformedReplies(json)) {
        CAPTURE(body);
        // Taken anew for each reply, because an accepted one may have changed the state.
        std::string before = state();
        if (CallWithRawReply(game, make(), body))
            sound();
        else
            CHECK(state() == before);
    }
}
