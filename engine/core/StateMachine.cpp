/*
 * Creates states when they are first mentioned, keeps one object for each class, and moves between
 * them on events. SendEvent only records the target in next_, while Update makes the Exit and
 * Enter calls, so a state may send events from its own methods. SetStartState must come before the
 * first Update, which throws otherwise.
 */
#include "engine/core/StateMachine.h"

#include "engine/core/CatchAndLog.h"

namespace engine {

StateMachineBase::Entry& StateMachineBase::Find(std::type_index type, Make make) {
    Entry& entry = states_[type];
    if (!entry.state) entry.state = make(*this);
    return entry;
}

void StateMachineBase::AddTransition(std::type_index from, Make makeFrom, std::type_index to, Make makeTo,
                                     int event) {
    StateBase* next = Find(to, makeTo).state.Get();
    if (!Find(from, makeFrom).transitions.emplace(event, next).second)
        throw Error("{} has two transitions for event {}", ClassName(*Find(from, makeFrom).state), event);
}

void StateMachineBase::AddAnyTransition(std::type_index to, Make makeTo, int event) {
    if (!anyTransitions_.emplace(event, Find(to, makeTo).state.Get()).second)
        throw Error("two transitions from any state for event {}", event);
}

void StateMachineBase::SetStartState(std::type_index start, Make make) {
    start_ = Find(start, make).state.Get();
}

bool StateMachineBase::SendEvent(int event, bool replace) {
    // GuardEvent is asked before the lookup, so it also sees events that have no transition.
    if (!current_ || (next_ && !replace) || current_->GuardEvent(event)) return false;
    auto& own = states_.at(typeid(*current_)).transitions;
    auto to = own.find(event);
    // The state's own transition takes precedence over one from any state.
    if (to == own.end()) {
        to = anyTransitions_.find(event);
        if (to == anyTransitions_.end()) return false;
    }
    next_ = to->second;
    return true;
}

void StateMachineBase::Update() {
    if (IsDestroyed()) return;
    if (!current_) {
        if (!start_) throw Error("{} has no start state", DebugName());
        current_ = start_;
        log::Debug("{}: enter", CurrentStateName());
        current_->Enter();
    } else if (!next_) {
        current_->Update();
    }
    while (next_ && !IsDestroyed()) {
        // If Exit calls Update, exiting_ is already set, so the nested call skips Exit and goes
        // straight to Enter.
        if (!exiting_) {
            exiting_ = true;
            log::Debug("{}: exit", CurrentStateName());
            // An exception in Exit must not keep the machine in this state.
            CatchAndLog(CurrentStateName(), [&] { current_->Exit(); });
            // Exit may have called Update, which has then already entered the next state.
            if (!exiting_ || IsDestroyed()) return;
        }
        exiting_ = false;
        // Clear next_ before Enter, or an event sent from Enter would be refused because a
        // transition is still pending.
        current_ = std::exchange(next_, nullptr);
        log::Debug("{}: enter", CurrentStateName());
        current_->Enter();
    }
}

}
