/*
 * Gives each test peer an engine, a session runner and a listener that writes every event down as
 * text. Constructing a Peer opens its scene and adds the listener; Start then hosts or joins a
 * session, and the test steps the engines until the events arrive. Several peers live in one
 * process and share the notion of a current engine, so Start and Find first switch to their own
 * and leave it current. Hosting and Joining name the same session, so their peers meet.
 */
#pragma once

#include "engine/network/RemoteCall.h"
#include "engine/network/Replicated.h"
#include "engine/network/SessionRunner.h"
#include "tests/support/EngineGroup.h"

// An engine run (see EngineRun) that takes part in a session, and records the session's events.
struct Peer {
    struct Notes : engine::Behaviour, engine::SessionListener {
        using Runner = engine::SessionRunner;
        using Reason = engine::ShutdownReason;
        void OnPlayerJoined(Runner&, engine::PlayerRef player) override { Note("joined {}", player.id); }
        void OnPlayerLeft(Runner&, engine::PlayerRef player) override { Note("left {}", player.id); }
        void OnInputMissing(Runner&, engine::PlayerRef player) override { Note("no input {}", player.id); }
        void OnShutdown(Runner&, Reason reason) override { Note("shutdown {}", EnumName(reason)); }
        void OnConnected(Runner&) override { Note("connected"); }
        void OnDisconnected(Runner&, Reason reason) override { Note("lost {}", EnumName(reason)); }
        void OnConnectFailed(Runner&, Reason reason) override { Note("failed {}", EnumName(reason)); }
        void OnHostLeft(Runner&) override { Note("host left"); }
        // After a change of hosts, only the objects of the player `owner` are kept.
        void OnSessionRestored(Runner& runner, const engine::SessionSnapshot& snapshot) override {
            std::vector<engine::SessionSnapshot::Thing> kept;
            for (const auto& thing : snapshot.things)
                if (thing.inputAuthority.id == owner) kept.push_back(thing);
            runner.Revive(kept);
        }
        void OnSessionList(Runner&, const std::vector<engine::SessionInfo>& sessions) override {
            // Each session adds its own leading space, so an empty list is noted as just "list".
            std::string names;
            for (const auto& session : sessions)
                names += fmt::format(" {} {}/{} {}", session.name, session.playerCount, session.playerMax,
                                     session.Text("un"));
            Note("list{}", names);
        }
        // Sends the same input for each tick until a test changes `input`.
        void OnInput(Runner&, engine::TickInput& tick) override { tick.Set(input); }

        template <class... Args> void Note(fmt::format_string<Args...> text, Args&&... args) {
            heard.push_back(fmt::format(text, std::forward<Args>(args)...));
        }
        // Hands over the notes and empties the list, so the next check sees only what happened
        // since.
        std::vector<std::string> Take() { return std::exchange(heard, {}); }
        std::vector<std::string> heard;
        glm::vec2 input = {0, 0};
        int owner = 0;
    };

    // Must come before `runner`, whose initialiser opens a scene in this engine.
    engine::Engine engine;
    engine::Ref<engine::SessionRunner> runner =
        &engine::Scene::Open("Peer").Add("Runner").Add<engine::SessionRunner>();
    Notes& notes = runner->object().Add<Notes>();
    engine::Task<engine::SessionResult> started;

    Peer() { runner->AddListener(&notes); }
    // Delegates to the default constructor, so the listener is already added when the session
    // starts and no early event is missed.
    explicit Peer(engine::SessionStart start) : Peer() { Start(std::move(start)); }
    void Start(engine::SessionStart start) {
        engine.MakeCurrent();
        started = runner->Start(std::move(start));
    }
    // The first object of this type in the peer's engine, or null.
    template <class T> T* Find() {
        // The engine stays current after the call. A test that goes on with another peer's objects
        // must switch back.
        engine.MakeCurrent();
        auto all = engine::FindAll<T>();
        return all.empty() ? nullptr : all.at(0).Get();
    }
};

// The default of three players is enough for the host and two clients.
inline engine::SessionStart Hosting(int players = 3) {
    return {.mode = engine::SessionMode::Host,
            .session = "inn",
            .lobby = "town",
            .playerMax = players,
            .token = "host"};
}
// A test with several clients gives each one its own token.
inline engine::SessionStart Joining(std::string token = "guest") {
    return {
        .mode = engine::SessionMode::Client, .session = "inn", .lobby = "town", .token = std::move(token)};
}
