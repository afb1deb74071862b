#pragma once

#include "engine/async/Task.h"
#include "engine/core/FunctionRef.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "localserver/GameServer.h"
#include "tests/support/Fingers.h"
#include "tests/support/LoggedErrors.h"

// The whole game with a local server of its own. The constructor opens the title, which then waits for
// `PlayTitle`.
class Game {
public:
    explicit Game(engine::EngineOptions options = {});
    ~Game();

    engine::Engine engine;
    localserver::GameServer server;
    Fingers fingers{engine};
    // The replies that `Call` has returned, which live as long as the game.
    std::vector<std::shared_ptr<const void>> replies;

    // Steps the game until the condition is true. False if that takes longer than `seconds`. Time that other
    // processes take doesn't count.
    bool Until(engine::FunctionRef<bool()> condition, double seconds = 60);
    template <class T> T Run(engine::Task<T> task) {
        if (!Until([&] { return task.IsDone(); })) throw engine::Error("a task did not end");
        return task.Result();
    }
    // The first active behaviour of this type in all scenes, or null.
    template <class T> static T* Find() {
        return static_cast<T*>(First(&engine::FoundBehaviour::Test<T>).target);
    }
    // Waits for a window that has fully opened.
    template <class Window> Window& WaitForWindow() {
        return *static_cast<Window*>(WaitForWindow(&engine::FoundBehaviour::Test<Window>));
    }
    // Starts the title scene and returns at once. The title scene shows the logos, and then prepares the
    // account and the session.
    void PlayTitle();
    void StepFrames(int count) {
        for (int i = 0; i < count; ++i)
            engine.Step();
    }

private:
    static engine::FoundBehaviour First(engine::FoundBehaviour::Tester kind);
    void* WaitForWindow(engine::FoundBehaviour::Tester kind);
};
