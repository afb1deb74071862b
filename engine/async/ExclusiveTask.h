#pragma once

#include "engine/async/Task.h"
#include "engine/core/FunctionRef.h"

namespace engine {

// Runs a task only if the previous one has ended, however often the player presses a button.
//
//     _button->AddClickEvent({this, [this] { task_.Do([this] { return Buy(); }); }});
class ExclusiveTask {
public:
    // Returns false, without calling `work`, while another task is running.
    bool Do(FunctionRef<Task<>()> work) {
        if (IsBusy()) return false;
        begins_ = true;
        try {
            work_ = work();
        } catch (...) {
            begins_ = false;
            throw;
        }
        begins_ = false;
        return true;
    }
    bool IsBusy() const { return begins_ || (work_ && !work_.IsDone()); }

private:
    Task<> work_;
    bool begins_ = false;
};

}
