#pragma once

#include "engine/async/Wait.h"
#include "engine/core/Object.h"

namespace engine {

// What a running coroutine shares with everyone who holds or awaits its Task.
class TaskState {
public:
    TaskState(const TaskState&) = delete;
    void AddRef() { ++refs_; }
    void Release() {
        if (--refs_ == 0) free_(this);
    }

    bool done() const { return done_; }
    bool failed() const { return error_ != nullptr; }
    void Rethrow() {
        observed_ = true;
        if (error_) std::rethrow_exception(error_);
    }

protected:
    explicit TaskState(void (*free)(TaskState*)) : free_(free) {}
    ~TaskState() = default;
    void Complete(std::exception_ptr error, const Object* owner = nullptr);

private:
    friend class Scheduler;
    template <class T> friend class Task;
    WaitList waiters_;
    std::exception_ptr error_;
    void (*free_)(TaskState*);
    uint32_t refs_ = 1;
    bool done_ = false;
    bool observed_ = false;
};

template <class T> class TaskResult : public TaskState {
public:
    using TaskState::TaskState;
    void return_value(T value) { value_ = std::move(value); }
    T Take() {
        if constexpr (std::copy_constructible<T>)
            return *value_;
        else
            return std::move(*value_);
    }

private:
    std::optional<T> value_;
};

template <> class TaskResult<void> : public TaskState {
public:
    using TaskState::TaskState;
    void return_void() {}
    void Take() {}
};

template <class T> class TaskPromise;

// A coroutine that runs at once until its first wait and goes on at the loop's continuation point. It can be
// copied, awaited by many and dropped; an error that nobody awaits is logged. Parameters are values. While it
// runs it keeps the memory of the object whose member it is, so it may outlive that object's end: the first
// use of something that is gone ends it.
template <class T = void> class [[nodiscard("await it, keep it or Forget it")]] Task {
public:
    using promise_type = TaskPromise<T>;

    Task() = default;
    explicit Task(TaskResult<T>* state) : state_(state) {
        if (state_) state_->AddRef();
    }
    Task(const Task& other) : Task(other.state_) {}
    Task(Task&& other) noexcept : state_(std::exchange(other.state_, nullptr)) {}
    Task& operator=(Task other) noexcept {
        std::swap(state_, other.state_);
        return *this;
    }
    ~Task() {
        if (state_) state_->Release();
    }

    explicit operator bool() const { return state_; }
    bool IsDone() const { return state_ && state_->done(); }
    bool HasFailed() const { return IsDone() && state_->failed(); }
    // The result of a task that is done; throws what ended it.
    T Result() const {
        if (!IsDone()) throw Error("the result of a task was read before it was done");
        state_->Rethrow();
        return state_->Take();
    }
    // Lets it run on its own.
    void Forget() const {}

    auto operator co_await() const {
        struct Awaiter : Wait {
            explicit Awaiter(Task task) : task(std::move(task)) {}
            bool await_ready() const {
                if (!task) throw Error("an empty task was awaited");
                return task.IsDone();
            }
            void await_suspend(std::coroutine_handle<> coroutine) {
                Suspend(coroutine, task.state_->waiters_);
            }
            T await_resume() {
                Resumed();
                return task.Result();
            }
            Task task;
        };
        return Awaiter(*this);
    }

private:
    TaskResult<T>* state_ = nullptr;
};

template <class T> class TaskPromise : public TaskResult<T> {
public:
    TaskPromise() : TaskResult<T>(&Free) {}

    // Called with the coroutine's object and arguments.
    template <class Self, class... Args> explicit TaskPromise(Self& self, Args&...) : TaskPromise() {
        using Plain = std::remove_cv_t<Self>;
        if constexpr (std::derived_from<Plain, Object>)
            owner_ = Hold(const_cast<Plain*>(&self));
        else if constexpr (requires { &Plain::operator(); })
            static_assert(std::is_empty_v<Plain> || std::is_copy_assignable_v<Plain>,
                          "a lambda that is a coroutine captures nothing: pass values as parameters");
    }

    Task<T> get_return_object() { return Task<T>(this); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        struct End {
            bool await_ready() noexcept { return false; }
            void await_suspend(std::coroutine_handle<TaskPromise> coroutine) noexcept {
                coroutine.promise().End();
            }
            void await_resume() noexcept {}
        };
        return End();
    }
    void unhandled_exception() { thrown_ = std::current_exception(); }

private:
    static void Free(TaskState* state) {
        std::coroutine_handle<TaskPromise>::from_promise(*static_cast<TaskPromise*>(state)).destroy();
    }
    void End() {
        Hold owner = std::move(owner_);
        this->Complete(std::move(thrown_), owner.Get());
        this->Release();
    }

    Hold owner_;
    std::exception_ptr thrown_;
};

// A task that somebody completes by hand, once; later results are ignored.
template <class T = void> class TaskSource {
public:
    TaskSource() : state_(new State) {}
    TaskSource(const TaskSource& other) : state_(other.state_) { state_->AddRef(); }
    TaskSource& operator=(TaskSource other) noexcept {
        std::swap(state_, other.state_);
        return *this;
    }
    ~TaskSource() { state_->Release(); }

    Task<T> task() const { return Task<T>(state_); }
    bool IsDone() const { return state_->done(); }

    template <class... Value> void SetResult(Value&&... value) const {
        if (state_->done()) return;
        if constexpr (!std::is_void_v<T>) state_->return_value(T(std::forward<Value>(value)...));
        state_->End(nullptr);
    }
    void SetError(std::exception_ptr error) const {
        if (!state_->done()) state_->End(std::move(error));
    }

private:
    struct State : TaskResult<T> {
        State() : TaskResult<T>([](TaskState* state) { delete static_cast<State*>(state); }) {}
        void End(std::exception_ptr error) { this->Complete(std::move(error)); }
    };
    State* state_;
};

// Done when all are; then throws the first error in list order.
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
