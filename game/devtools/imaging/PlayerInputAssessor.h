#pragma once

#include "engine/core/Event.h"
#include "engine/input/InputActions.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Enables one action map (a group of input actions) at a time, and raises events when a gamepad is connected
// or removed.
class PlayerInputAssessor final : public SingletonBehaviour<PlayerInputAssessor> {
public:
    // The indices of the first three action maps in SolvaneActions.
    enum class ActionMapID { System, Main, UI };

    Event<> on_add_gamepad_callback, on_remove_gamepad_callback;
    Ref<InputActions> player_input;
    ActionMapID initial_id = ActionMapID::System;

    void SetCurrentActionMap(ActionMapID id);
    ActionMapID GetCurrentActionMap() const { return log_.back(); }
    // Returns an action map that was enabled earlier. Index 0 is the oldest one.
    ActionMapID GetLog(int index) const { return log_.at(size_t(index)); }
    bool IsConnectGamepad() const { return current_gamepad; }
    bool SelectableUI() const { return current_gamepad; }
    void OnAddGamepad() { on_add_gamepad_callback.Raise(); }
    void OnRemoveGamepad() { on_remove_gamepad_callback.Raise(); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    std::vector<ActionMapID> log_;
    bool current_gamepad = false;
};

}
