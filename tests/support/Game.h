#pragma once

#include "engine/async/Task.h"
#include "engine/core/FunctionRef.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "localserver/GameServer.h"
#include "tests/support/Fingers.h"
#include "tests/support/LoggedErrors.h"

// The whole game with a local server of its own, as far as the title, whose flow waits for `PlayTitle`.
class Game {
public:
    explicit Game(engine::EngineOptions options = {});
    ~Game();

    engine::Engine engine;
    localserver::GameServer server;
    Fingers fingers{engine};
    // Those that `Call` gave out.
    std::vector<std::shared_ptr<const void>> replies;

    // False when it did not come true within that many seconds of an idle machine.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 60);
    template <class T> T Run(engine::Task<T> task) {
        if (!Until([&] { return task.IsDone(); })) throw engine::Error("a task did not end");
        return task.Result();
    }
    // The first active one in all scenes, or null.
    template <class T> static T* Find() {
        return static_cast<T*>(First(&engine::FoundBehaviour::Test<T>).target);
    }
    // Waits for a window that has fully opened.
    template <class Window> Window& Opened() {
        return *static_cast<Window*>(FirstOpened(&engine::FoundBehaviour::Test<Window>));
    }
    // Lets the title go on by itself: logos, account and session.
    void PlayTitle();
    void Frames(int count) {
        for (int i = 0; i < count; ++i)
            engine.Step();
    }

private:
    static engine::FoundBehaviour First(engine::FoundBehaviour::Tester kind);
    void* FirstOpened(engine::FoundBehaviour::Tester kind);
};
