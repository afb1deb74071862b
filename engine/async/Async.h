#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"
#include "engine/core/Time.h"

namespace engine {

// A wait whose condition is checked once a frame. If `stop` is requested, the wait throws Cancelled.
class FrameWait : public Wait {
public:
    explicit FrameWait(std::stop_token stop) : stop_(std::move(stop)) {}
    bool await_ready() const { return stop_.stop_requested(); }
    void await_suspend(std::coroutine_handle<> coroutine);
    void await_resume() const {
        ThrowIfCancelled();
        if (stop_.stop_requested()) throw Cancelled();
    }
    // Whether the coroutine can be resumed now.
    bool IsDue() { return stop_.stop_requested() || IsOver(); }

protected:
    virtual bool IsOver() { return true; }

private:
    std::stop_token stop_;
};

// co_await NextFrame(): continues in the next frame, or still in this frame if it is awaited before
// Phase::Continue, for example in OnFrame.
class NextFrame final : public FrameWait {
public:
    explicit NextFrame(std::stop_token stop = {}) : FrameWait(std::move(stop)) {}
};

enum class TimeKind { Real, Scaled };

// co_await Delay(0.5): continues in the first frame after that many seconds.
class Delay final : public FrameWait {
public:
    explicit Delay(double seconds, std::stop_token stop = {}, TimeKind kind = TimeKind::Real)
        : FrameWait(std::move(stop)), kind_(kind), end_(Now() + seconds) {}

private:
    double Now() const { return kind_ == TimeKind::Real ? Time::UnscaledNow() : Time::Now(); }
    // Allows for rounding errors in the sum of frame times.
    bool IsOver() override { return Now() >= end_ - 1e-6; }
    TimeKind kind_;
    double end_;
};

// co_await Until([] { return IsReady(); }): continues at once if the condition holds, or else in the first
// frame in which it does.
template <class Condition> class Until final : public FrameWait {
public:
    explicit Until(Condition condition, std::stop_token stop = {})
        : FrameWait(std::move(stop)), condition_(std::move(condition)) {}
    bool await_ready() { return FrameWait::await_ready() || condition_(); }
    void await_resume() const {
        if (error_) std::rethrow_exception(error_);
        FrameWait::await_resume();
    }

private:
    bool IsOver() override {
        try {
            return condition_();
        } catch (...) {
            error_ = std::current_exception();
            return true;
        }
    }
    Condition condition_;
    std::exception_ptr error_;
};

// Queues `work` for the worker threads. The task is completed, and `work` destroyed, on the main thread in
// Scheduler::RunContinuations. With SetWorkersDeterministic this happens in the next RunContinuations, in the
// order of the calls.
void RunOnWorker(Callback<> work, AnyTaskSource task);
// Makes every frame wait for all work that was queued before it. Tests and replays use this, so that every
// run gives the same result.
void SetWorkersDeterministic(bool deterministic);

// Runs `work` on a worker thread. `work` may only read data that the main thread doesn't change meanwhile.
template <class F> auto RunInBackground(F work) -> Task<std::invoke_result_t<F&>> {
    using T = std::invoke_result_t<F&>;
    auto* state = new TaskResult<T>;
    Task<T> task(state);
    if constexpr (std::is_void_v<T>)
        RunOnWorker(std::move(work), AnyTaskSource(state));
    else
        RunOnWorker([state, work = std::move(work)]() mutable { state->return_value(work()); },
                    AnyTaskSource(state));
    return task;
}

}
