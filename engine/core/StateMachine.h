#pragma once

#include "engine/core/ClassName.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"

namespace engine {

// The part of StateMachine that doesn't depend on the template parameter, the type of the context.
class StateMachineBase : public Object {
public:
    class StateBase : public Object {
    public:
        // Called before an event starts a transition. Returns true to refuse the transition.
        virtual bool GuardEvent(int event) { return false; }

    protected:
        virtual void Enter() {}
        virtual void Update() {}
        virtual void Exit() {}

    private:
        friend class StateMachineBase;
    };

    // The first call enters the start state. Later calls run the current state's Update, unless a transition
    // is pending. Every call then performs the requested transitions (Exit, then Enter), including those that
    // the entered states request.
    virtual void Update();
    // Requests a transition, which is performed in this Update or the next. Returns false if the machine
    // hasn't started, if the current state has no transition for the event, if the state's GuardEvent refuses
    // the event, or if another transition is pending and `replace` is false.
    virtual bool SendEvent(int event, bool replace = false);

    bool IsRunning() const { return current_; }
    bool IsExiting() const { return exiting_; }
    bool IsTransitionPending() const { return next_; }
    StateBase* CurrentState() const { return current_; }
    std::string CurrentStateName() const { return current_ ? ClassName(*current_) : ""; }
    template <class S> bool IsCurrentState() const { return dynamic_cast<S*>(current_); }

protected:
    using Make = Own<StateBase> (*)(StateMachineBase&);
    void AddTransition(std::type_index from, Make makeFrom, std::type_index to, Make makeTo, int event);
    void AddAnyTransition(std::type_index to, Make makeTo, int event);
    void SetStartState(std::type_index start, Make make);
    void OnDestroyed() override { states_.clear(); }

private:
    struct Entry {
        Own<StateBase> state;
        std::map<int, StateBase*> transitions;
    };
    Entry& Find(std::type_index type, Make make);

    std::unordered_map<std::type_index, Entry> states_;
    std::map<int, StateBase*> anyTransitions_;
    StateBase* start_ = nullptr;
    StateBase* current_ = nullptr;
    StateBase* next_ = nullptr;
    bool exiting_ = false;
};

// Runs one state at a time. An event moves the machine to another state, by the transitions that the
// machine's owner has added.
template <class Context> class StateMachine : public StateMachineBase {
public:
    class State : public StateBase {
    protected:
        Context& context() const { return machine_->context(); }
        StateMachine& stateMachine() const { return *machine_; }

    private:
        friend class StateMachine;
        // This is a Ref because a state with a waiting coroutine can outlive its machine.
        Ref<StateMachine> machine_;
    };

    explicit StateMachine(Context& context) : context_(&context) {}
    Context& context() const { return *context_; }

    // Identifies a class of states in tables of transitions.
    struct StateClass {
        std::type_index type;
        Make make;
    };
    template <class S> static StateClass Class() { return {typeid(S), &MakeState<S>}; }

    void AddTransition(const StateClass& from, const StateClass& to, int event) {
        StateMachineBase::AddTransition(from.type, from.make, to.type, to.make, event);
    }
    void AddAnyTransition(const StateClass& to, int event) {
        StateMachineBase::AddAnyTransition(to.type, to.make, event);
    }
    template <class From, class To> void AddTransition(int event) {
        AddTransition(Class<From>(), Class<To>(), event);
    }
    template <class To> void AddAnyTransition(int event) { AddAnyTransition(Class<To>(), event); }
    template <class S> void SetStartState() { StateMachineBase::SetStartState(typeid(S), &MakeState<S>); }

private:
    template <class S> static Own<StateBase> MakeState(StateMachineBase& machine) {
        auto state = engine::Make<S>();
        static_cast<State&>(*state).machine_ = static_cast<StateMachine*>(&machine);
        return state;
    }
    Ref<Context> context_;
};

}
