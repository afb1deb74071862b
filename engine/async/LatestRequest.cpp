/*
 * Gives each request a number when Await is called, and passes on a task's error only if no newer
 * request exists.
 */
#include "engine/async/LatestRequest.h"

namespace engine {

LatestRequest::LatestRequest() : newest_(std::make_shared<int>(0)) {}

Task<bool> LatestRequest::Await(Task<> task) { return AwaitEnd(Begin(), std::move(task)); }

Task<bool> LatestRequest::AwaitEnd(Request request, Task<> task) {
    try {
        co_await task;
    } catch (const std::exception&) {
        if (request.IsNewest()) throw;
    }
    co_return request.IsNewest();
}

}
