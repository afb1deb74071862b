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

// Stands in a ring of its like, or alone.
class RingLink {
public:
    RingLink() = default;
    explicit RingLink(RingLink& next) : previous_(next.previous_), next_(&next) {
        previous_->next_ = next_->previous_ = this;
    }
    ~RingLink() {
        previous_->next_ = next_;
        next_->previous_ = previous_;
    }
    RingLink(const RingLink&) = delete;
    RingLink* Next() const { return next_; }

private:
    RingLink* previous_ = this;
    RingLink* next_ = this;
};

// All lists of a run stand in a ring, so that it can call off every wait when it ends.
class WaitList : RingLink {
public:
    WaitList();
    explicit WaitList(RingLink& ring) : RingLink(ring) {}
    ~WaitList();

    bool Empty() const { return head_.next_ == &head_; }
    void Push(Wait& wait);
    Wait* Pop();
    void MoveTo(WaitList& other);

private:
    friend class Scheduler;
    struct Head : Wait {};
    Head head_;
};

}
