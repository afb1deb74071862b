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

    // False when it did not come true within that many real seconds.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 60);
    template <class T> T Run(engine::Task<T> task) {
        if (!Until([&] { return task.IsDone(); })) throw engine::Error("a task did not end");
        return task.Result();
    }
    // The first active one in all scenes, or null.
    template <class T> static T* Find() { return dynamic_cast<T*>(First(&Is<T>)); }
    // Waits for a window that has fully opened.
    template <class Window> Window& Opened() { return dynamic_cast<Window&>(FirstOpened(&Is<Window>)); }
    // Lets the title go on by itself: logos, account and session.
    void PlayTitle();
    void Frames(int count) {
        for (int i = 0; i < count; ++i)
            engine.Step();
    }

private:
    using Kind = bool (*)(engine::Behaviour&);
    template <class T> static bool Is(engine::Behaviour& behaviour) { return dynamic_cast<T*>(&behaviour); }
    static engine::Behaviour* First(Kind kind);
    engine::Behaviour& FirstOpened(Kind kind);
};
