/*
 * Runs state machines over a Gate, whose log gathers a word from the states' Enter, Update and
 * Exit, so that one string shows which calls were made and in what order. SendEvent picks a
 * transition and returns whether it was accepted, and Update carries it out. The `locked` flag
 * decides when HallState asks for its transition, and whether ClosedState blocks Open.
 */
#include "engine/core/StateMachine.h"

using namespace engine;

namespace {

struct Gate : Object {
    std::string log;
    bool locked = false;
};

using Machine = StateMachine<Gate>;
enum Events { Open, Shut, Break };

struct ClosedState : Machine::State {
    void Enter() override { context().log += "closed "; }
    // Returning true blocks the event, so SendEvent(Open) returns false while `locked` is set.
    bool GuardEvent(int event) override { return event == Open && context().locked; }
};
struct OpenState : Machine::State {
    void Enter() override { context().log += "open "; }
    void Update() override { context().log += "draught "; }
    void Exit() override {
        context().log += "creak ";
        // The machine must enter the next state even though Exit throws: "broken " still follows
        // "creak " in the log.
        throw Error("hinge");
    }
};
struct BrokenState : Machine::State {
    void Enter() override { context().log += "broken "; }
};

}

// A state that requests the next transition itself: in Enter if `locked`, otherwise in Update.
struct HallState : Machine::State {
    void Enter() override {
        context().log += "hall ";
        if (context().locked) stateMachine().SendEvent(Shut);
    }
    void Update() override { stateMachine().SendEvent(Shut); }
};

TEST_CASE("if a state requests a transition, the state machine changes state in the same update") {
    for (bool isAtOnce : {true, false}) {
        auto door = Make<Gate>();
        door->locked = isAtOnce;
        auto machine = Make<Machine>(*door);
        machine->AddTransition<HallState, BrokenState>(Shut);
        machine->SetStartState<HallState>();
        machine->Update();
        CHECK(door->log == (isAtOnce ? "hall broken " : "hall "));
        machine->Update();
        CHECK(door->log == "hall broken ");
    }
}

TEST_CASE("events move a state machine along its transitions, one per update") {
    auto door = Make<Gate>();
    auto machine = Make<Machine>(*door);
    machine->AddTransition<ClosedState, OpenState>(Open);
    machine->AddTransition<OpenState, ClosedState>(Shut);
    machine->AddAnyTransition<BrokenState>(Break);
    machine->SetStartState<ClosedState>();
    // The first Update enters the start state. Until then even a valid event is refused.
    CHECK_FALSE(machine->SendEvent(Open));

    machine->Update();
    CHECK_FALSE(machine->SendEvent(Shut));
    door->locked = true;
    CHECK_FALSE(machine->SendEvent(Open));
    door->locked = false;
    CHECK(machine->SendEvent(Open));
    // Open is still waiting for an Update, and Break can't displace it without the second
    // argument.
    CHECK_FALSE(machine->SendEvent(Break));
    CHECK(door->log == "closed ");

    // The first Update enters OpenState and the second calls its Update, which gives a single
    // "draught ".
    machine->Update();
    machine->Update();
    CHECK(machine->SendEvent(Shut));
    // With true, Break replaces the waiting Shut, so the log has no second "closed ".
    CHECK(machine->SendEvent(Break, true));
    machine->Update();
    CHECK(door->log == "closed open draught creak broken ");
    CHECK(machine->CurrentStateName() == "BrokenState");
}
