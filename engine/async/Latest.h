#pragma once

#include "engine/async/Async.h"

namespace engine {

// Keeps to the newest of the requests for one thing: what an earlier one waits for is dropped when it comes,
// so that an icon never shows the last item's face.
//
//     Latest name_;
//     if (auto name = co_await name_.Await(LoadName(id))) label->text = *name;
//
// It takes any wait, so a sequence of steps also ends once it has begun anew:
//
//     if (!co_await blinking_.Await(Delay(1))) co_return;
class Latest {
public:
    Latest();

    // Empty or false when something newer was asked for meanwhile, or nothing is wanted any more. Copies
    // count as one.
    template <class T> Task<std::optional<T>> Await(Task<T> task) { return Result(Begin(), std::move(task)); }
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
            // Nobody waits any more for what has failed here.
            if (request.IsNewest()) throw;
        }
        co_return std::nullopt;
    }
    static Task<bool> Ended(Request request, Task<> task);
    template <class Pause> static Task<> Run(Pause pause) { co_await pause; }

    std::shared_ptr<int> newest_;
};

}
