#pragma once

#include "engine/core/Event.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Counts the player's actions by name, such as "Home" and "Click". The counts are saved with the rest of the
// player's state.
class PlayLogger final : public SingletonBehaviour<PlayLogger> {
public:
    void AddLog(const std::string& name, int count);
    int GetLog(const std::string& name) const;
    // Clears all counts, but keeps the callbacks.
    void ResetLog();
    // `listener` gets the new count of `name` after each AddLog. ResetLog doesn't call it.
    void SetChangedCallBack(const std::string& name, Callback<int> listener) {
        changed_callbacks[name].Add(std::move(listener));
    }

private:
    std::map<std::string, Event<int>> changed_callbacks;
};

}
