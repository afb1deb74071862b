#include "engine/async/Scheduler.h"

#include "engine/async/Async.h"
#include "engine/core/Guarded.h"
#include "engine/core/Phases.h"

#include <condition_variable>
#include <thread>

namespace engine {
namespace {

struct FailedTask {
    TaskState* state;
    std::string owner;
};

WaitList* allLists = nullptr;
WaitList frameWaits;
WaitList ready;
std::vector<FailedTask> failedTasks;

struct Inbox {
    std::mutex mutex;
    std::condition_variable filled;
    std::vector<std::function<void()>> calls;
    // Who waits in `idleWork`, and posts from there without a need to be woken.
    std::thread::id idler;
};
Scheduler::IdleWork idleWork;

Inbox& MainInbox() {
    // Never freed: worker threads post until the process ends.
    static auto* inbox = new Inbox;
    return *inbox;
}

const PhaseStep goOn(Phase::Continue, &Scheduler::RunContinuations);

}

// Worker jobs, in the order of asking; defined in Workers.cpp.
void DeliverWork();
void FinishWork();

void Wait::Suspend(std::coroutine_handle<> coroutine, WaitList& list) {
    coroutine_ = coroutine;
    list.Push(*this);
}

void Wait::Resumed() const {
    if (cancelled_) throw Cancelled();
}

void Wait::Leave() {
    previous_->next_ = next_;
    next_->previous_ = previous_;
    previous_ = next_ = this;
}

WaitList::WaitList() : previousList_(nullptr), nextList_(allLists) {
    if (nextList_) nextList_->previousList_ = this;
    allLists = this;
}

WaitList::~WaitList() {
    while (Pop()) {
    }
    (previousList_ ? previousList_->nextList_ : allLists) = nextList_;
    if (nextList_) nextList_->previousList_ = previousList_;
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

void WaitList::MoveTo(WaitList& other) {
    while (Wait* wait = Pop())
        other.Push(*wait);
}

void TaskState::Release() {
    if (--refs_ > 0) return;
    if (ended_)
        ended_.destroy();
    else
        free_(this);
}

void TaskState::Rethrow() {
    observed_ = true;
    if (error_) std::rethrow_exception(error_);
}

void TaskState::Complete(std::exception_ptr error) {
    if (done_) return;
    done_ = true;
    error_ = std::move(error);
    if (error_ && waiters_.Empty()) {
        AddRef();
        failedTasks.push_back({this, owner_.Get() ? owner_.Get()->DebugName() : "task"});
    }
    waiters_.MoveTo(ready);
}

void TaskState::Finish(std::coroutine_handle<> coroutine) {
    ended_ = coroutine;
    Complete(std::exchange(error_, nullptr));
    Hold owner = std::move(owner_);
    Release();
}

TaskState& AnyTask::Ended() const {
    if (!IsDone()) throw Error("the result of a task was read before it was done");
    state_->Rethrow();
    return *state_;
}

bool TaskWait::await_ready() const {
    if (!task_) throw Error("an empty task was awaited");
    return task_.IsDone();
}

void FrameWait::await_suspend(std::coroutine_handle<> coroutine) { Suspend(coroutine, frameWaits); }

void Scheduler::Resume(Wait& wait) { wait.coroutine_.resume(); }

void Scheduler::RunContinuations() {
    DeliverWork();
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(MainInbox().mutex);
        calls.swap(MainInbox().calls);
    }
    for (auto& call : calls)
        Guarded("posted call", call);

    WaitList waiting;
    frameWaits.MoveTo(waiting);
    while (Wait* wait = waiting.Pop())
        (static_cast<FrameWait*>(wait)->IsDue() ? ready : frameWaits).Push(*wait);
    while (Wait* wait = ready.Pop())
        Resume(*wait);

    // Whoever wanted to await a failed task has had the time to.
    for (FailedTask& failed : std::exchange(failedTasks, {})) {
        if (!failed.state->observed_) Guarded(failed.owner, [&] { failed.state->Rethrow(); });
        failed.state->Release();
    }
}

void Scheduler::CancelAll() {
    FinishWork();
    for (WaitList* list = allLists; list;) {
        Wait* wait = list->Pop();
        if (!wait) {
            list = list->nextList_;
            continue;
        }
        wait->cancelled_ = true;
        Resume(*wait);
        list = allLists;
    }
    RunContinuations();
}

int Scheduler::Waiting() {
    int waits = 0;
    for (const WaitList* list = allLists; list; list = list->nextList_)
        for (const Wait* wait = list->head_.next_; wait != &list->head_; wait = wait->next_)
            ++waits;
    return waits;
}

void Scheduler::Post(std::function<void()> call) {
    Inbox& inbox = MainInbox();
    std::lock_guard lock(inbox.mutex);
    inbox.calls.push_back(std::move(call));
    inbox.filled.notify_all();
    bool idles = inbox.idler != std::thread::id() && inbox.idler != std::this_thread::get_id();
    if (idles && idleWork.wake) idleWork.wake();
}

bool Scheduler::WaitForPost(std::chrono::milliseconds longest) {
    Inbox& inbox = MainInbox();
    std::unique_lock lock(inbox.mutex);
    auto isFilled = [&] { return !inbox.calls.empty(); };
    if (!idleWork.work) return inbox.filled.wait_for(lock, longest, isFilled);
    auto end = std::chrono::steady_clock::now() + longest;
    while (!isFilled() && std::chrono::steady_clock::now() < end) {
        inbox.idler = std::this_thread::get_id();
        lock.unlock();
        idleWork.work(longest);
        lock.lock();
        inbox.idler = {};
    }
    return isFilled();
}

void Scheduler::SetIdleWork(IdleWork idle) { idleWork = idle; }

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
