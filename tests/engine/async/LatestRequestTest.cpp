/*
 * Starts several requests through one LatestRequest and checks which of them may still change the
 * Sign. Await hands its result to the newest request only, and an outdated one gets an empty or
 * false value. The tests complete the tasks in a chosen order and step the engine before they
 * look, because a waiting coroutine continues during a step.
 */
#include "engine/async/LatestRequest.h"
#include "engine/Engine.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

struct Sign : Object {
    LatestRequest words, blinking;
    std::string text, lamp;

    Task<> Show(Task<std::string> task) {
        if (auto word = co_await words.Await(task)) text = *word;
    }
    Task<> Blink(std::string name) {
        for (int i = 0; i < 3; ++i) {
            // An outdated run leaves here, before it can add to `lamp`.
            if (!co_await blinking.Await(Delay(0.1))) co_return;
            lamp += name;
        }
    }
};

}

TEST_CASE("only the result of the newest request is shown, in whatever order the results arrive") {
    Engine engine;
    LoggedErrors errors;
    TaskSource<std::string> loads[4];
    auto sign = Make<Sign>();
    for (auto& load : loads)
        sign->Show(load.task()).Forget();
    auto arrives = [&](int load, const char* text) {
        loads[load].SetResult(text);
        engine.Step();
        return sign->text;
    };
    CHECK(arrives(0, "early") == "");
    CHECK(arrives(3, "newest") == "newest");
    CHECK(arrives(1, "late") == "newest");
    // The error of an outdated request isn't logged.
    loads[2].SetError(std::make_exception_ptr(Error("gone")));
    engine.Step();
    CHECK(errors.texts.empty());

    TaskSource<std::string> failing, unwanted;
    sign->Show(failing.task()).Forget();
    failing.SetError(std::make_exception_ptr(Error("missing")));
    engine.Step();
    CHECK(errors.texts.size() == 1);
    sign->Show(unwanted.task()).Forget();
    // Clear outdates the pending request without starting a new one.
    sign->words.Clear();
    unwanted.SetResult("unwanted");
    engine.Step();
    CHECK(sign->text == "newest");
}

TEST_CASE("with LatestRequest, a new run of a coroutine ends the earlier run") {
    Engine engine;
    auto sign = Make<Sign>();
    sign->Blink("a").Forget();
    engine.Step(0.1);
    sign->Blink("b").Forget();
    for (int i = 0; i < 5; ++i)
        engine.Step(0.1);
    // The first run adds one `a` and is replaced during its second wait. The second run adds `b`
    // three times, and the last two steps add nothing.
    CHECK(sign->lamp == "abbb");
}
