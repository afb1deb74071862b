/*
 * Changes an event's listeners, or destroys their owners, partly from inside a listener, and
 * checks who is still called. A raise works with the listeners present at its start, but skips
 * those whose object has been destroyed meanwhile.
 */
#include "engine/core/Event.h"

using namespace engine;

namespace {

struct Bell : Object {
    Event<int> rung;
    std::string heard;
    void Hear(int times) { heard += std::to_string(times); }
};

}

TEST_CASE("adding or removing listeners during an event takes effect only when the event is raised again") {
    auto bell = Make<Bell>();
    std::string order;
    Callback<int> second([&](int) { order += "2"; });
    bell->rung.Add([&](int) {
        order += "1";
        bell->rung.Remove(second);
        bell->rung.Add([&](int) { order += "new"; });
    });
    bell->rung.Add(second);
    bell->rung.Raise(1);
    CHECK(order == "12");
    bell->rung.Raise(1);
    // The second raise adds "1" and "new" to "12", since `second` is gone by now. The listener
    // added during this raise stays silent.
    CHECK(order == "121new");
}

TEST_CASE("while an event is raised, a listener may destroy the event's owner or other listeners") {
    auto bell = Make<Bell>();
    auto other = Make<Bell>();
    std::string order;
    bell->rung.Add([&](int) {
        order += "1";
        other = nullptr;
        // This destroys the owner of the event that is being raised, and the third listener must
        // still be called.
        bell = nullptr;
    });
    bell->rung.Add(other.Get(), [&](int) { order += "gone"; });
    bell->rung.Add([&](int) { order += "3"; });
    bell->rung.Raise(1);
    CHECK(order == "13");
    Reclaim();
}

TEST_CASE("removing an object's listener from an event doesn't affect the listeners of other objects") {
    auto bell = Make<Bell>();
    auto ear = Make<Bell>();
    bell->rung.Add(ear.Get(), &Bell::Hear);
    bell->rung.Add(bell.Get(), &Bell::Hear);
    // Both listeners use the same method, so Remove has to compare the object as well.
    bell->rung.Remove(ear.Get(), &Bell::Hear);
    bell->rung.Raise(5);
    CHECK(ear->heard == "");
    CHECK(bell->heard == "5");
}
