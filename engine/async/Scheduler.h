#pragma once

namespace engine {

class Wait;

// Resumes waiting coroutines, once a frame and on the main thread.
class Scheduler {
public:
    // Runs the calls that other threads have posted, and then resumes every coroutine whose wait is over,
    // until there are none left.
    static void RunContinuations();
    // Ends every wait with Cancelled. Called at the end of a run, so that no coroutine outlives its engine.
    static void CancelAll();
    // The number of suspended coroutines.
    static int WaitingCount();

    // Can be called from any thread. `call` runs on the main thread, in the next RunContinuations of the
    // EngineRun with the number `run`. If that run has ended, `call` runs in the current run instead. Calls
    // with the same `run` keep their order.
    static void Post(int run, std::function<void()> call);
    // Blocks until another thread has posted a call, or until `longest` has passed. For tests and tools that
    // wait for the network.
    static bool WaitForPost(std::chrono::milliseconds longest);
    // Like WaitForPost, but returns at once if no HTTP request of the current EngineRun waits for its reply.
    static void WaitForReply(std::chrono::milliseconds longest);
    // Lets the HTTP requests on the main thread continue while WaitForPost blocks that thread.
    struct IdleWork {
        // Works on the requests. Returns after `longest` at the latest.
        void (*work)(std::chrono::milliseconds longest) = nullptr;
        // Called by other threads to make `work` return at once.
        void (*wake)() = nullptr;
        // Whether an HTTP request still waits for its reply. `run` is the number of the EngineRun that sent
        // the request.
        bool (*isAwaited)(int run) = nullptr;
    };
    static void SetIdleWork(IdleWork idle);

private:
    static void Resume(Wait& wait);
};

}
