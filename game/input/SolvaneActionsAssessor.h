#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/input/SolvaneActions.h"

namespace solvane {

class ControllerData;

// Owns the game's input: which action map is on, whether a gamepad is in use, and which screen gets the
// input. Screens register a ControllerData while they are open.
class SolvaneActionsAssessor final : public SingletonBehaviour<SolvaneActionsAssessor>,
                                     private SolvaneActions::IUIActions {
public:
    enum class ActionMapID : int { System, Main, UI, ADV, UICommon };

    // The action map that is on at the start, and while no ControllerData is registered. If this is
    // ActionMapID::UI, the arrow keys and sticks move the selection from one button to the next.
    ActionMapID initial_id = ActionMapID::System;

    // Turns on this action map, and turns off all others. While a window receives the input of the gamepad or
    // keyboard, the window's action map stays on instead, and `id` is turned on when the window closes.
    // Returns the `id` of the previous call, to restore it later.
    ActionMapID SetCurrentActionMap(ActionMapID id);
    // Call this when a window begins or stops receiving the input. Turns on the window's action map, or the
    // one that SetCurrentActionMap has set.
    void UpdateActionMap();
    ActionMapID GetCurrentActionMapID() const { return log[0]; }
    // Returns one of the five most recent action maps: 0 is the current map, 1 the previous map.
    ActionMapID GetLog(int index) const { return log.at(size_t(index)); }
    void AddActionMap(ActionMapID id) { SetMapEnabled(id, true); }
    void RemoveActionMap(ActionMapID id) { SetMapEnabled(id, false); }
    void SetOnlyAction(ActionMapID id, std::string_view actionName);
    void EnableActionMap() { actions->Enable(); }
    void DisableActionMap() { actions->Disable(); }
    SolvaneActions& GetActions() const { return *actions; }

    // Whether a gamepad is connected. On phones, the player must also have allowed gamepads in the options.
    static bool GetIsControllerMode();
    // Whether the buttons on the screen are labelled with the key or gamepad button that presses them. In the
    // field, the labels stay when a player who uses the keyboard also uses the mouse.
    static bool ShowsKeys();
    // Whether menus show the cursor for gamepad and keyboard: GetIsControllerMode returns true, or the player
    // used the keyboard last.
    bool ShowsCursor() const { return keyboard_ || GetIsControllerMode(); }
    bool IsConnectGamepad() const { return current_gamepad; }
    bool SelectableUI() const { return current_gamepad; }

    // Registers a screen's ControllerData above all others of the same or a lower priority, and replaces an
    // older one with the same key.
    void SetCurrentControllerData(std::shared_ptr<ControllerData> data);
    // Registers a screen's ControllerData below all others: the windows above the screen keep the input.
    void SetLowestControllerData(std::shared_ptr<ControllerData> data);
    // Replaces a screen's ControllerData by another one. The windows above the screen keep the input.
    void ReplaceControllerData(const std::shared_ptr<ControllerData>& before,
                               std::shared_ptr<ControllerData> data);
    // Removes a screen's ControllerData. If that screen had the input, the screen below gets the input. With
    // `removeOnly`, no screen gets the input until new ControllerData is registered.
    void RemoveControllerData(std::string key, bool removeOnly = false);
    // Does nothing if a newer ControllerData with the same key has replaced `data`.
    void RemoveControllerData(const std::shared_ptr<ControllerData>& data, bool removeOnly = false);
    void ExcludeExceptSpecifiedData(const std::string& key, bool removeOnly = false);
    // The ControllerData with the highest priority, or the newest one if several have that priority. Those
    // with a negative priority are ignored.
    std::shared_ptr<ControllerData> GetCurrentControllerData() const;
    void UpdateSetController();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void SetMapEnabled(ActionMapID id, bool enabled);
    void SwitchCurrent();
    void Insert(std::shared_ptr<ControllerData> data, bool isLowest);
    void OnNavigate(const ActionContext& context) override;
    void OnSubmit(const ActionContext& context) override;

    std::unique_ptr<SolvaneActions> actions;
    std::deque<ActionMapID> log;
    // The action map that is on while no window receives the input of the gamepad or keyboard: the map of the
    // field's controls, until SetCurrentActionMap chooses another one.
    ActionMapID mapWithoutWindow_{};
    bool current_gamepad = false;
    // Whether the player operates the screens by keyboard. Always false while a gamepad is connected.
    bool keyboard_ = false;
    bool hasKeys_ = false;
    std::vector<std::shared_ptr<ControllerData>> controllerData;
    std::shared_ptr<ControllerData> currentData;
};

}
