#pragma once

#include "engine/async/Wait.h"
#include "engine/core/Object.h"

namespace engine {

// A task's state, shared by the coroutine or TaskSource that completes it and by all copies of the task.
class TaskState {
public:
    TaskState(const TaskState&) = delete;
    void AddRef() { ++refs_; }
    void Release();

    bool done() const { return done_; }
    bool failed() const { return error_ != nullptr; }
    // Throws the exception that ended the task, if any.
    void Rethrow();
    // Ends the task. Only the first call counts.
    void Complete(std::exception_ptr error = nullptr);

    // Finishes the task. Every coroutine awaits this object at its end (see final_suspend).
    struct End {
        bool await_ready() noexcept { return false; }
        void await_suspend(std::coroutine_handle<> coroutine) noexcept { state.Finish(coroutine); }
        void await_resume() noexcept {}
        TaskState& state;
    };
    std::suspend_never initial_suspend() noexcept {
        // A coroutine holds a reference to its own state until it ends.
        AddRef();
        return {};
    }
    End final_suspend() noexcept { return {*this}; }
    void unhandled_exception() { error_ = std::current_exception(); }

protected:
    explicit TaskState(void (*free)(TaskState*)) : free_(free) {}
    ~TaskState() = default;
    void KeepMemory(const Object& owner) { owner_ = Hold(const_cast<Object*>(&owner)); }

private:
    friend class Scheduler;
    friend class TaskWait;
    void Finish(std::coroutine_handle<> coroutine);

    WaitList waiters_;
    std::exception_ptr error_;
    Hold owner_;
    // The state of a coroutine lies in the coroutine's frame, and is freed by `endedCoroutine_.destroy()`.
    // The state of a TaskSource is freed by `free_`.
    std::coroutine_handle<> endedCoroutine_;
    void (*free_)(TaskState*);
    uint32_t refs_ = 0;
    bool done_ = false;
    bool observed_ = false;
};

template <class T> class TaskResult : public TaskState {
public:
    TaskResult() : TaskState(&Free) {}
    void return_value(T value) { value_ = std::move(value); }
    T Take() {
        if constexpr (std::copy_constructible<T>)
            return value_;
        else
            return std::move(value_);
    }

private:
    static void Free(TaskState* state) { delete static_cast<TaskResult*>(state); }
    T value_{};
};

template <> class TaskResult<void> : public TaskState {
public:
    TaskResult() : TaskState(&Free) {}
    void return_void() {}
    void Take() {}

private:
    static void Free(TaskState* state) { delete static_cast<TaskResult*>(state); }
};

// The part of Task that doesn't depend on the type of the result.
class AnyTask {
public:
    AnyTask() = default;
    explicit AnyTask(TaskState* state) : state_(state) {
        if (state_) state_->AddRef();
    }
    AnyTask(const AnyTask& other) : AnyTask(other.state_) {}
    AnyTask(AnyTask&& other) noexcept : state_(std::exchange(other.state_, nullptr)) {}
    AnyTask& operator=(AnyTask other) noexcept {
        std::swap(state_, other.state_);
        return *this;
    }
    ~AnyTask() {
        if (state_) state_->Release();
    }

    explicit operator bool() const { return state_; }
    bool IsDone() const { return state_ && state_->done(); }
    bool HasFailed() const { return IsDone() && state_->failed(); }
    // Does nothing. Call this on a task that isn't awaited, to avoid the compiler's warning.
    void Forget() const {}

protected:
    friend class Scheduler;
    friend class TaskWait;
    // Returns the state of this task, which must have ended. Throws the exception that ended the task, if
    // any.
    TaskState& EndedState() const;
    TaskState* state_ = nullptr;
};

class TaskWait : public Wait {
public:
    explicit TaskWait(const AnyTask& task) : task_(task) {}
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> coroutine) { Suspend(coroutine, task_.state_->waiters_); }

protected:
    TaskState& EndedState() const {
        ThrowIfCancelled();
        return task_.EndedState();
    }

private:
    AnyTask task_;
};

template <class T> class WaitFor final : public TaskWait {
public:
    using TaskWait::TaskWait;
    T await_resume() const { return static_cast<TaskResult<T>&>(EndedState()).Take(); }
};

template <class T> class TaskPromise;

// A coroutine that runs at once until its first wait, and is resumed on the main thread once a frame. Tasks
// can be copied, dropped, and awaited by several callers; the errors of tasks that aren't awaited are logged.
// Pass parameters by value. A member function continues after its object was destroyed, until the function
// uses a Ref to a destroyed object: this ends the function with an error.
template <class T = void> class [[nodiscard("await it, keep it or Forget it")]] Task : public AnyTask {
public:
    using promise_type = TaskPromise<T>;

    Task() = default;
    explicit Task(TaskResult<T>* state) : AnyTask(state) {}

    // The result of a task that is done. Throws the exception that ended the task, if any.
    T Result() const { return static_cast<TaskResult<T>&>(EndedState()).Take(); }

    WaitFor<T> operator co_await() const { return WaitFor<T>(*this); }
};

template <class T> class TaskPromise : public TaskResult<T> {
public:
    TaskPromise() = default;

    // If the coroutine is a member function, the compiler passes the object and the arguments to this
    // constructor. The task keeps the object's memory allocated, because the function may still run after the
    // object's destruction.
    template <class Self, class... Args> explicit TaskPromise(Self& self, Args&...) {
        using Plain = std::remove_cv_t<Self>;
        if constexpr (std::derived_from<Plain, Object>)
            this->KeepMemory(self);
        else if constexpr (requires { &Plain::operator(); })
            static_assert(std::is_empty_v<Plain> || std::is_copy_assignable_v<Plain>,
                          "a lambda that is a coroutine captures nothing: pass values as parameters");
    }

    Task<T> get_return_object() { return Task<T>(this); }
};

// The part of TaskSource that doesn't depend on the type of the result.
class AnyTaskSource : AnyTask {
public:
    explicit AnyTaskSource(TaskState* state) : AnyTask(state) {}
    using AnyTask::IsDone;
    void Complete(std::exception_ptr error = nullptr) const { state_->Complete(std::move(error)); }

protected:
    using AnyTask::state_;
};

// Completes a task without a coroutine. Only the first result counts.
template <class T = void> class TaskSource : public AnyTaskSource {
public:
    TaskSource() : AnyTaskSource(new TaskResult<T>) {}
    Task<T> task() const { return Task<T>(static_cast<TaskResult<T>*>(state_)); }

    template <class... Value> void SetResult(Value&&... value) const {
        if (IsDone()) return;
        if constexpr (!std::is_void_v<T>)
            static_cast<TaskResult<T>*>(state_)->return_value(T(std::forward<Value>(value)...));
        Complete();
    }
    void SetError(std::exception_ptr error) const { Complete(std::move(error)); }
};

// Completes when all tasks have ended. If some have failed, throws the error of the first of them in the
// list.
Task<> WhenAll(std::vector<Task<>> tasks);

template <class T> Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks) {
    std::vector<T> results;
    std::exception_ptr error;
    for (Task<T>& task : tasks) {
        try {
            results.push_back(co_await task);
        } catch (...) {
            if (!error) error = std::current_exception();
        }
    }
    if (error) std::rethrow_exception(error);
    co_return results;
}

}
