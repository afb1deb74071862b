/*
 * Suspends and resumes coroutines through linked lists of waits, and lets any thread post calls to
 * the main thread. A wait sits in the frame list until it is due, or in a task's list until
 * Complete moves it to the ready list; RunContinuations resumes what is ready. Every WaitList is
 * linked into `waits->lists`, which is how CancelAll and WaitingCount reach all waits. Only the
 * inbox is guarded by a mutex, so other threads must go through Post.
 */
#include "engine/async/Scheduler.h"

#include "engine/async/Async.h"
#include "engine/core/CatchAndLog.h"
#include "engine/core/EngineRun.h"
#include "engine/core/Log.h"
#include "engine/core/Phases.h"

#include <condition_variable>
#include <thread>

namespace engine {
namespace {

struct FailedTask {
    AnyTask task;
    std::string owner;
    bool isOwnerGone;
};

struct Waits {
    // Must stay the first member, as the two lists below link themselves into it when they are
    // constructed.
    RingLink lists;
    WaitList frame{lists};
    WaitList ready{lists};
    std::vector<FailedTask> failed;
};

RunLocal<Waits> waits;

struct PostedCall {
    int run;
    std::function<void()> call;
};

struct Inbox {
    std::mutex mutex;
    std::condition_variable filled;
    std::vector<PostedCall> calls;
    // The thread that is inside `idleWork.work`. Calls that this thread posts needn't wake it.
    std::thread::id idler;
};
Scheduler::IdleWork idleWork;

Inbox& MainInbox() {
    // Never freed: worker threads post until the process ends.
    static auto* inbox = new Inbox;
    return *inbox;
}

// Removes the calls for the current EngineRun from the inbox, and returns these calls. Does the same with
// calls for an EngineRun that no longer exists, because they would stay in the inbox for ever.
std::vector<PostedCall> TakeCalls() {
    auto isOthers = [](const PostedCall& posted) {
        return posted.run != EngineRun::CurrentNumber() && EngineRun::Exists(posted.run);
    };
    // Held only while the calls are taken out. They run later without the lock, so a posted call
    // may itself call Post.
    std::lock_guard lock(MainInbox().mutex);
    auto& calls = MainInbox().calls;
    // Moves the calls to be taken to the end and keeps their order, so that they run in the order
    // in which they were posted.
    auto taken = std::ranges::stable_partition(calls, isOthers);
    std::vector<PostedCall> mine(std::move_iterator(taken.begin()), std::move_iterator(taken.end()));
    calls.erase(taken.begin(), taken.end());
    return mine;
}

const PhaseStep goOn(Phase::Continue, &Scheduler::RunContinuations);

}

// Complete the tasks of finished worker jobs; FinishWork waits for all jobs first. Defined in Workers.cpp.
void DeliverWork();
void FinishWork();

void Wait::Suspend(std::coroutine_handle<> coroutine, WaitList& list) {
    coroutine_ = coroutine;
    list.Push(*this);
}

void Wait::ThrowIfCancelled() const {
    if (cancelled_) throw Cancelled();
}

// Leaves the wait linked to itself, so that leaving again has no effect. Push relies on this, as
// it calls Leave for every wait.
void Wait::Leave() {
    previous_->next_ = next_;
    next_->previous_ = previous_;
    previous_ = next_ = this;
}

WaitList::WaitList() : RingLink(waits->lists) {}

// Unlinks the remaining waits without resuming them, so that none keeps a pointer to the destroyed
// head.
WaitList::~WaitList() {
    while (Pop()) {
    }
}

void WaitList::Push(Wait& wait) {
    wait.Leave();
    wait.previous_ = head_.previous_;
    wait.next_ = &head_;
    head_.previous_->next_ = &wait;
    head_.previous_ = &wait;
}

Wait* WaitList::Pop() {
    if (Empty()) return nullptr;
    Wait* wait = head_.next_;
    wait->Leave();
    return wait;
}

// `other` must be a different list: moving a list to itself would never end.
void WaitList::MoveTo(WaitList& other) {
    while (Wait* wait = Pop())
        other.Push(*wait);
}

void TaskState::Release() {
    if (--refs_ > 0) return;
    if (endedCoroutine_)
        endedCoroutine_.destroy();
    else
        free_(this);
}

void TaskState::Rethrow() {
    observed_ = true;
    if (error_) std::rethrow_exception(error_);
}

// Only the first completion counts. Waiters are moved to the ready list, not resumed here, so no
// other coroutine runs inside the caller. The owner's name is copied now, as the owner may be gone
// when the error is logged.
void TaskState::Complete(std::exception_ptr error) {
    if (done_) return;
    done_ = true;
    error_ = std::move(error);
    if (error_ && waiters_.Empty()) {
        const Object* owner = owner_.Get();
        waits->failed.push_back(
            {AnyTask(this), owner ? owner->DebugName() : "task", owner && owner->IsDestroyed()});
    }
    waiters_.MoveTo(waits->ready);
}

void TaskState::Finish(std::coroutine_handle<> coroutine) {
    endedCoroutine_ = coroutine;
    Complete(std::exchange(error_, nullptr));
    // Release may destroy this state, so the owner is moved to a local variable, which lives until
    // the function returns.
    Hold owner = std::move(owner_);
    Release();
}

TaskState& AnyTask::EndedState() const {
    if (!IsDone()) throw Error("the result of a task was read before it was done");
    state_->Rethrow();
    return *state_;
}

bool TaskWait::await_ready() const {
    if (!task_) throw Error("an empty task was awaited");
    return task_.IsDone();
}

void FrameWait::await_suspend(std::coroutine_handle<> coroutine) { Suspend(coroutine, waits->frame); }

void Scheduler::Resume(Wait& wait) { wait.coroutine_.resume(); }

void Scheduler::RunContinuations() {
    // Worker results and posted calls come first, so that coroutines waiting for tasks completed
    // by them are resumed in this same pass.
    DeliverWork();
    for (PostedCall& posted : TakeCalls())
        CatchAndLog("posted call", posted.call);

    // Taking all waits out first means that each is checked once: those that aren't due go back to
    // the frame list, which this loop doesn't read.
    WaitList waiting;
    waits->frame.MoveTo(waiting);
    while (Wait* wait = waiting.Pop())
        (static_cast<FrameWait*>(wait)->IsDue() ? waits->ready : waits->frame).Push(*wait);
    // Runs until the list is empty, so it also resumes coroutines whose tasks are completed during
    // the loop. A NextFrame awaited here goes to the frame list and waits for the next pass.
    while (Wait* wait = waits->ready.Pop())
        Resume(*wait);

    // Log the errors of failed tasks that no caller has awaited by now.
    for (FailedTask& failed : std::exchange(waits->failed, {})) {
        TaskState& state = *failed.task.state_;
        if (state.observed_) continue;
        CatchAndLog(failed.owner, [&] {
            try {
                state.Rethrow();
            } catch (const DeadReference& gone) {
                // If the coroutine's object was destroyed, this exception is the normal end of the coroutine.
                // Otherwise, the exception is a fault.
                if (!failed.isOwnerGone) throw;
                log::Info("{} ended: {}", failed.owner, gone.what());
            }
        });
    }
}

void Scheduler::CancelAll() {
    FinishWork();
    for (RingLink* link = waits->lists.Next(); link != &waits->lists;) {
        Wait* wait = static_cast<WaitList*>(link)->Pop();
        if (!wait) {
            link = link->Next();
            continue;
        }
        wait->cancelled_ = true;
        Resume(*wait);
        // Starts again at the first list, because the resumed coroutine may have destroyed or
        // added lists. The loop therefore ends only when all lists are empty.
        link = waits->lists.Next();
    }
    RunContinuations();
}

int Scheduler::WaitingCount() {
    int count = 0;
    for (RingLink* link = waits->lists.Next(); link != &waits->lists; link = link->Next()) {
        const Wait& head = static_cast<WaitList*>(link)->head_;
        for (const Wait* wait = head.next_; wait != &head; wait = wait->next_)
            ++count;
    }
    return count;
}

void Scheduler::Post(int run, std::function<void()> call) {
    Inbox& inbox = MainInbox();
    std::lock_guard lock(inbox.mutex);
    inbox.calls.push_back({run, std::move(call)});
    inbox.filled.notify_all();
    // A thread inside `idleWork.work` isn't waiting for `filled`, so it needs `wake`. This is
    // called with the inbox locked, so it must not call Post.
    bool idles = inbox.idler != std::thread::id() && inbox.idler != std::this_thread::get_id();
    if (idles && idleWork.wake) idleWork.wake();
}

bool Scheduler::WaitForPost(std::chrono::milliseconds longest) {
    Inbox& inbox = MainInbox();
    std::unique_lock lock(inbox.mutex);
    auto isFilled = [&] {
        return std::ranges::find(inbox.calls, EngineRun::CurrentNumber(), &PostedCall::run) !=
               inbox.calls.end();
    };
    if (!idleWork.work) return inbox.filled.wait_for(lock, longest, isFilled);
    auto end = std::chrono::steady_clock::now() + longest;
    while (!isFilled() && std::chrono::steady_clock::now() < end) {
        // Set before the lock is released, so that a call posted from then on finds the idler and
        // wakes it.
        inbox.idler = std::this_thread::get_id();
        lock.unlock();
        idleWork.work(longest);
        lock.lock();
        inbox.idler = {};
    }
    return isFilled();
}

void Scheduler::WaitForReply(std::chrono::milliseconds longest) {
    if (idleWork.isAwaited && idleWork.isAwaited(EngineRun::CurrentNumber())) WaitForPost(longest);
}

void Scheduler::SetIdleWork(IdleWork idle) { idleWork = idle; }

// Awaits every task even after one has failed. If several fail, the error of the first in the list
// is thrown and the others are dropped.
Task<> WhenAll(std::vector<Task<>> tasks) {
    std::exception_ptr error;
    for (Task<>& task : tasks) {
        try {
            co_await task;
        } catch (...) {
            if (!error) error = std::current_exception();
        }
    }
    if (error) std::rethrow_exception(error);
}

}
