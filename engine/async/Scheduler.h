#pragma once

namespace engine {

class Wait;

// Where tasks go on: once a frame, on the main thread.
class Scheduler {
public:
    // Runs what other threads posted, then every coroutine whose wait is over, until none is left.
    static void RunContinuations();
    // Ends every wait with Cancelled. A run ends with it, so that no coroutine outlives its engine.
    static void CancelAll();
    // How many coroutines wait, for whatever it is.
    static int Waiting();

    // Hands a call to the main thread while that is at this run (see EngineRun::Current); from any thread, in
    // order.
    static void Post(int run, std::function<void()> call);
    // Blocks until something was posted or the time is up: for tests and tools that wait for the network.
    static bool WaitForPost(std::chrono::milliseconds longest);
    // The same, but only while a reply to this run is on its way.
    static void WaitForReply(std::chrono::milliseconds longest);
    // A service that does its work on the main thread goes on with it while that waits: `work` blocks for so
    // long at most, or until another thread calls `wake`.
    struct IdleWork {
        void (*work)(std::chrono::milliseconds longest) = nullptr;
        void (*wake)() = nullptr;
        bool (*isAwaited)(int run) = nullptr;
    };
    static void SetIdleWork(IdleWork idle);

private:
    static void Resume(Wait& wait);
};

}
