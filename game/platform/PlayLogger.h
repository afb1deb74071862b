#pragma once

#include "engine/core/Event.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Counts what the player does by name ("Home", "Click"); the counts are saved with the rest of the player's
// state.
class PlayLogger final : public SingletonBehaviour<PlayLogger> {
public:
    void AddLog(const std::string& name, int count);
    int GetLog(const std::string& name) const;
    // Whoever listens goes on listening.
    void ResetLog();
    // Hears the new count.
    void SetChangedCallBack(const std::string& name, Callback<int> listener) {
        changed_callbacks[name].Add(std::move(listener));
    }

private:
    std::map<std::string, Event<int>> changed_callbacks;
};

}
