/*
 * Numbers each request when Await is called; a task's outcome, even an error, counts only while
 * its number is newest.
 */
#include "engine/async/Latest.h"

namespace engine {

Latest::Latest() : newest_(std::make_shared<int>(0)) {}

Task<bool> Latest::Await(Task<> task) { return Ended(Begin(), std::move(task)); }

Task<bool> Latest::Ended(Request request, Task<> task) {
    try {
        co_await task;
    } catch (const std::exception&) {
        if (request.IsNewest()) throw;
    }
    co_return request.IsNewest();
}

}
