#pragma once

#include "engine/core/Error.h"

namespace engine {

class WaitList;

// An intrusive list node for a suspended coroutine. The node lies in the coroutine's frame, so waiting
// allocates no memory. The destructor unlinks the node, so no list refers to a freed frame.
class Wait {
public:
    Wait() = default;
    // A wait is moved only before its coroutine is suspended, so there is no state to move.
    Wait(Wait&&) noexcept {}

protected:
    ~Wait() { Leave(); }
    void Suspend(std::coroutine_handle<> coroutine, WaitList& list);
    // Call this first in await_resume: it throws Cancelled if the wait was cancelled.
    void ThrowIfCancelled() const;

private:
    friend class WaitList;
    friend class Scheduler;
    void Leave();

    Wait* previous_ = this;
    Wait* next_ = this;
    std::coroutine_handle<> coroutine_;
    bool cancelled_ = false;
};

// A node of a circular linked list.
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

// A list of waits. All lists of a run of the engine are linked in a ring, so that the run can cancel every
// wait when it ends.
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
