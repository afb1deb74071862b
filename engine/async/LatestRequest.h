#pragma once

#include "engine/async/Async.h"

namespace engine {

// Keeps only the newest of several requests for the same thing. Results of older requests are dropped, so
// that an icon never shows the picture of the previous item.
//
//     LatestRequest name_;
//     if (auto name = co_await name_.Await(LoadName(id))) label->text = *name;
//
// Await also accepts a Delay and other waits. It returns false if a newer call has begun meanwhile, so that
// the older coroutine can end:
//
//     if (!co_await blinking_.Await(Delay(1))) co_return;
class LatestRequest {
public:
    LatestRequest();

    // Returns the task's result, or nothing if a newer call of Await or Clear has replaced this request.
    template <class T> Task<std::optional<T>> Await(Task<T> task) { return Result(Begin(), std::move(task)); }
    // For tasks without a result. Returns false if a newer call of Await or Clear has replaced this request.
    Task<bool> Await(Task<> task);
    template <std::derived_from<FrameWait> Pause> Task<bool> Await(Pause pause) {
        return Await(Run(std::move(pause)));
    }
    void Clear() { Begin(); }

private:
    class Request {
    public:
        explicit Request(std::shared_ptr<int> newest) : newest_(std::move(newest)), number_(++*newest_) {}
        bool IsNewest() const { return number_ == *newest_; }

    private:
        std::shared_ptr<int> newest_;
        int number_;
    };
    Request Begin() { return Request(newest_); }

    template <class T> static Task<std::optional<T>> Result(Request request, Task<T> task) {
        try {
            T result = co_await task;
            if (request.IsNewest()) co_return result;
        } catch (const std::exception&) {
            // Only the newest request reports its error.
            if (request.IsNewest()) throw;
        }
        co_return std::nullopt;
    }
    static Task<bool> AwaitEnd(Request request, Task<> task);
    template <class Pause> static Task<> Run(Pause pause) { co_await pause; }

    // The number of the newest request. Copies of this object share the number, so a request of one copy also
    // replaces the requests of the others.
    std::shared_ptr<int> newest_;
};

}
