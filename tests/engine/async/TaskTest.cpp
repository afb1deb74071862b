/*
 * Starts coroutines and then steps the engine by hand, to check when they continue, where their
 * errors go and what ends them. A coroutine runs up to its first wait as soon as it is called, and
 * the rest runs during later steps. A task that is kept holds its result or error for those who
 * await or read it, while the error of a forgotten task only reaches the log.
 */
#include "engine/async/Async.h"
#include "engine/async/ExclusiveTask.h"
#include "engine/async/Scheduler.h"
#include "engine/Engine.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

using Steps = std::shared_ptr<std::vector<std::string>>;

struct Helper : Object {
    int value = 7;
};

// Waits for a frame, and then uses `helper`. Both objects may be destroyed meanwhile.
struct Worker : Object {
    Worker(Steps steps, Helper* helper) : steps(steps), helper(helper) {}
    // Shows when the worker is really freed, which can be later than the moment when its last Ref
    // is cleared.
    ~Worker() override { steps->push_back("freed"); }

    Task<> Run() {
        steps->push_back("begun");
        co_await NextFrame();
        steps->push_back("went on");
        steps->push_back(std::to_string(helper->value));
    }

    Steps steps;
    Ref<Helper> helper;
};

Task<int> Fail(std::string text) {
    co_await NextFrame();
    throw Error(text);
}

// The task is taken by value, so several coroutines can hold and await the same one.
Task<int> Double(Task<int> task) { co_return 2 * co_await task; }

}

TEST_CASE("a coroutine whose owner was destroyed ends without logging an error") {
    Engine engine;
    auto steps = std::make_shared<std::vector<std::string>>();
    auto helper = Make<Helper>();
    auto worker = Make<Worker>(steps, helper.Get());
    worker->Run().Forget();
    // From here on only the suspended coroutine still uses the worker. The worker must stay in
    // memory until Run has ended, because Run reads `steps` after the wait; so "freed" comes last.
    worker = nullptr;
    helper = nullptr;
    // `all` also receives messages of the level Info, which `errors` leaves out.
    LoggedErrors errors, all(LogLevel::Info);
    engine.Step();
    CHECK(*steps == std::vector<std::string>{"begun", "went on", "freed"});
    // Using the destroyed helper isn't an error, because the worker, which owns the coroutine, was destroyed
    // too. The log only mentions that the coroutine ended.
    CHECK(errors.texts.empty());
    REQUIRE(all.texts.size() == 1);
    CHECK(all.texts[0] == "Worker ended: Helper was used after it was destroyed");
}

TEST_CASE("a coroutine that uses a destroyed object logs an error") {
    Engine engine;
    LoggedErrors errors;
    auto helper = Make<Helper>();
    auto worker = Make<Worker>(std::make_shared<std::vector<std::string>>(), helper.Get());
    worker->Run().Forget();
    // This time the worker stays alive, so the use of the missing helper counts as an error.
    helper = nullptr;
    engine.Step();
    REQUIRE(errors.texts.size() == 1);
    CHECK(errors.texts[0] == "Worker: Helper was used after it was destroyed");
}

TEST_CASE("the end of an engine run cancels all waiting coroutines") {
    auto steps = std::make_shared<std::vector<std::string>>();
    LoggedErrors errors;
    {
        Engine engine;
        struct Waiter : Object {
            TaskSource<int> source;
            Task<> task;
            Task<> Run(Steps steps) {
                // The destructor shows that a cancelled coroutine still cleans up its local
                // variables.
                struct AtEnd {
                    Steps steps;
                    ~AtEnd() { steps->push_back("unwound"); }
                } atEnd{steps};
                // Nothing completes `source`, so the coroutine can't get past this line.
                co_await source.task();
                steps->push_back("never");
            }
        };
        auto waiter = Make<Waiter>();
        waiter->task = waiter->Run(steps);
    }
    CHECK(*steps == std::vector<std::string>{"unwound"});
    CHECK(errors.texts.empty());
}

TEST_CASE("an error in a task reaches every coroutine that awaits the task") {
    Engine engine;
    LoggedErrors errors;
    Task<int> failing = Fail("first");
    Task<int> one = Double(failing), two = Double(failing);
    Fail("second").Forget();
    engine.Step();
    CHECK(one.HasFailed());
    CHECK_THROWS_WITH(two.Result(), "first");
    CHECK(std::ranges::count(errors.texts, "task: second") == 1);
    // `one` and `two` each log the error "first", because their results weren't read before the frame ended.
    CHECK(std::ranges::count(errors.texts, "task: first") == 2);
}

TEST_CASE("a waiting coroutine continues in the first frame after the waiting time") {
    Engine engine;
    std::string order;
    bool open = false;
    auto wait = [](std::string& order, char name, double seconds) -> Task<> {
        co_await Delay(seconds);
        order += name;
    };
    auto until = [](std::string& order, bool& open) -> Task<> {
        co_await Until([&open] { return open; });
        order += 'u';
    };
    auto stopped = [](std::string& order, std::stop_token stop) -> Task<> {
        try {
            co_await Delay(1000, stop);
        } catch (const Cancelled&) {
            order += 's';
        }
    };
    std::stop_source stop;
    wait(order, 'a', 0.2).Forget();
    wait(order, 'b', 0.1).Forget();
    until(order, open).Forget();
    stopped(order, stop.get_token()).Forget();
    engine.Step(0.05);
    CHECK(order == "");
    engine.Step(0.05);
    CHECK(order == "b");
    stop.request_stop();
    open = true;
    // The steps add up to 0.2 seconds, which ends the wait of `a`. The open condition and the
    // requested stop take effect in the same step, after it.
    engine.Step(0.1);
    CHECK(order == "baus");
}

TEST_CASE("worker tasks return results in the next frame, in the order in which the tasks were started") {
    Engine engine;
    std::string order;
    std::vector<Task<>> tasks;
    // Each lambda object is a temporary that is gone before its coroutine continues. So `order`
    // and `i` are parameters, which the coroutine keeps, and not captures.
    for (int i = 0; i < 20; ++i)
        tasks.push_back([](std::string& order, int i) -> Task<> {
            int value = co_await RunInBackground([i] {
                if (i == 7) throw Error("seven");
                return i;
            });
            order += char('a' + value);
        }(order, i));
    engine.Step();
    // The `h` is missing because the worker with i = 7 threw: its coroutine ended at the co_await
    // and added nothing.
    CHECK(order == "abcdefgijklmnopqrst");
    CHECK_THROWS_WITH(WhenAll(tasks).Result(), "seven");
}

TEST_CASE("an ExclusiveTask that fails at once doesn't block the next task") {
    Engine engine;
    ExclusiveTask task;
    // The error leaves through Do, because the coroutine throws before it waits. The failed task
    // must not count as running, or the next Do would return false.
    CHECK_THROWS_AS(task.Do([]() -> Task<> { throw Error("there is nothing to do"); }), Error);
    const auto wait = []() -> Task<> { co_await NextFrame(); };
    CHECK(task.Do(wait));
    // No step has run, so the first wait is still going on and a second one is refused.
    CHECK_FALSE(task.Do(wait));
}
