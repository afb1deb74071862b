/*
 * Checks the order in which the event manager runs, asks and removes events. `Noted` events write
 * each call into one shared text, and `Queue` sets up a field with a manager and hands that text
 * out. A test adds events, makes one call on the manager and compares the text, so both the order
 * and any missing call show.
 */
#include "game/field/events/EventManager.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"

using namespace solvane;

namespace {

// An event that logs each call of its functions in `heard`, with the event's name.
struct Noted : EventBase {
    // Shared by the events of all tests, so `Queue` clears it at the start.
    static inline std::string heard;
    EventType type = EventType::Event;
    // Runs inside `Proc`, while the manager is still going through its events.
    std::function<void()> step;

    EventType GetEventType() const override { return type; }
    MainStateEvent Proc() override {
        heard += GetEventData().name + " ";
        if (step) step();
        return EventBase::Proc();
    }
    bool Reaction(ButtonActionMapping button) override {
        heard += fmt::format("{}{} ", GetEventData().name, int(button));
        return button == ButtonActionMapping::Check && GetEventData().name == "a prompt";
    }
    void Exit() override {
        EventBase::Exit();
        heard += GetEventData().name + "-exit ";
    }
    void Finish() { fin_event = true; }
};

struct Queue {
    // Must stay above `events`: members are built in this order, and the scene needs a running
    // engine.
    Engine engine;
    EventManager& events = Scene::Open("Field").Add("Events").Add<EventManager>();

    Queue() { Noted::heard.clear(); }
    Ref<Noted> Add(std::string name, EventType type, EventPriority priority = EventPriority::Low,
                   int quest = 0) {
        EventData data(std::move(name), quest);
        data.priority = priority;
        auto event = events.CreateEvent<Noted>(data);
        event->type = type;
        return event;
    }
    // Also empties the text, so each check sees only the calls since the last one.
    std::string Heard() { return std::exchange(Noted::heard, ""); }
};

}

TEST_CASE("only one event at a time can pause the field, and events with a higher priority go first") {
    Queue queue;
    CHECK(queue.events.EventUpdate() == MainStateEvent::None);
    queue.Add("beside", EventType::Playable);
    CHECK_FALSE(queue.events.CheckEvent());
    auto first = queue.Add("first", EventType::Event);
    queue.Add("second", EventType::Event);
    auto high = queue.Add("high", EventType::Event, EventPriority::High);
    CHECK(queue.events.CheckEvent());
    queue.events.EventUpdate();
    // An event of type `None` is passed over, so the next update reaches `first`, which was added
    // before `second`.
    high->type = EventType::None;
    queue.events.EventUpdate();
    CHECK(queue.Heard() == "high first ");
    // The first update after Exit removes the event. The update returns `Next`, which tells the main scene to
    // change to its next state.
    first->Finish();
    first->Exit();
    CHECK(queue.events.EventUpdate() == MainStateEvent::Next);
    CHECK_FALSE(first);
    // Throws away the `first-exit` entry, so that the next check sees only `second`.
    queue.Heard();
    queue.events.EventUpdate();
    CHECK(queue.Heard() == "second ");
}

TEST_CASE("a parallel field event can create and remove other field events") {
    Queue queue;
    auto oldest = queue.Add("a", EventType::Playable);
    auto middle = queue.Add("b", EventType::Playable);
    auto newest = queue.Add("c", EventType::Playable);
    // Changes the list in the middle of an update. Newer events go first, so `b` is removed before
    // its turn, and `d` has to wait for the next pass.
    newest->step = [&] {
        queue.events.DestroyEvent(middle);
        queue.Add("d", EventType::Playable);
    };
    queue.events.PlayableUpdate();
    CHECK(queue.Heard() == "c b-exit a ");
    queue.events.Reaction(ButtonActionMapping::Check);
    CHECK(queue.Heard() == "d10 c10 a10 ");
    // The prompt uses the button press, so the older events don't react to this press.
    queue.Add("a prompt", EventType::Playable);
    queue.events.Reaction(ButtonActionMapping::Check);
    CHECK(queue.Heard() == "a prompt10 ");
    // Destroying an event a second time does nothing.
    queue.events.DestroyEvent(middle);
    CHECK(queue.Heard().empty());
}

TEST_CASE("when a field event is removed, the other field events of the same quest are removed too") {
    Queue queue;
    auto quest = queue.Add("quest", EventType::Event, {}, 7);
    queue.Add("talk", EventType::Playable, {}, 7);
    queue.Add("quest", EventType::Playable, {}, 8);
    queue.Add("other", EventType::Playable);
    CHECK(queue.events.SearchEvent("quest")->quest_id == 7);
    queue.events.DestroyEvent(quest);
    // The talk of quest 7 goes too, but without a call of its `Exit`. The event with the same name
    // in quest 8 stays and is found from now on.
    CHECK(queue.Heard() == "quest-exit ");
    CHECK_FALSE(queue.events.SearchEvent("talk"));
    CHECK(queue.events.SearchEvent("quest")->quest_id == 8);
    CHECK(queue.events.SearchEvent("other"));
}
