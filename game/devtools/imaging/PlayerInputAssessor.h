#pragma once

#include "engine/core/Event.h"
#include "engine/input/InputActions.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Switches the maps of a scene's own actions, and tells when a gamepad comes or goes.
class PlayerInputAssessor final : public SingletonBehaviour<PlayerInputAssessor> {
public:
    // Their places in SolvaneActions.
    enum class ActionMapID { System, Main, UI };

    Event<> on_add_gamepad_callback, on_remove_gamepad_callback;
    Ref<InputActions> player_input;
    ActionMapID initial_id = ActionMapID::System;

    void SetCurrentActionMap(ActionMapID id);
    ActionMapID GetCurrentActionMap() const { return log_.back(); }
    // 0 is the oldest.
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
