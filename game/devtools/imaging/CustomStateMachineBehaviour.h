/*
 * Passes an animator's state events on to two replaceable actions, filtered by the state's name.
 * OnCreate subscribes once to the animator, which must be on the same object.
 */
#pragma once

#include "engine/animation/Animator.h"

namespace solvane {

// Runs an action when the animator on this object enters or leaves the state named `state`.
class CustomStateMachineBehaviour final : public Behaviour {
public:
    std::string state;

    void SetOnStateEnterAction(Callback<const AnimatorStateInfo&> action) {
        _onStateEnter = std::move(action);
    }
    void SetOnStateExitAction(Callback<const AnimatorStateInfo&> action) { _onStateExit = std::move(action); }

protected:
    void OnCreate() override {
        auto& animator = object().GetRequired<Animator>();
        animator.stateEntered.Add(this, [this](const AnimatorStateInfo& info, int) {
            // The name and the action are looked up when the event arrives, so both may be set
            // after OnCreate has run.
            if (info.name == state) _onStateEnter(info);
        });
        animator.stateExited.Add(this, [this](const AnimatorStateInfo& info, int) {
            if (info.name == state) _onStateExit(info);
        });
    }

private:
    Callback<const AnimatorStateInfo&> _onStateEnter, _onStateExit;
};

}
