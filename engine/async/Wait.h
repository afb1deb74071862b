#pragma once

#include "engine/core/Error.h"

namespace engine {

class WaitList;

// One suspended coroutine. It stands in the coroutine's own frame and in one list at a time, and leaves it
// when the frame goes, so waiting allocates nothing and no list ever names a frame that is gone.
class Wait {
public:
    Wait() = default;
    // Only one that hasn't begun moves.
    Wait(Wait&&) noexcept {}

protected:
    ~Wait() { Leave(); }
    void Suspend(std::coroutine_handle<> coroutine, WaitList& list);
    // To be called first when the coroutine goes on.
    void Resumed() const;

private:
    friend class WaitList;
    friend class Scheduler;
    void Leave();

    Wait* previous_ = this;
    Wait* next_ = this;
    std::coroutine_handle<> coroutine_;
    bool cancelled_ = false;
};

class WaitList {
public:
    WaitList();
    ~WaitList();
    WaitList(const WaitList&) = delete;

    bool Empty() const { return head_.next_ == &head_; }
    void Push(Wait& wait);
    Wait* Pop();
    void MoveTo(WaitList& other);

private:
    friend class Scheduler;
    struct Head : Wait {};
    Head head_;
    // All lists, so that a run that ends can call off every wait.
    WaitList* previousList_;
    WaitList* nextList_;
};

}
