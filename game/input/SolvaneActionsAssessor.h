#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/input/SolvaneActions.h"

namespace solvane {

class ControllerData;

// Owns the game's input: which action map is on, whether a gamepad drives the game, and which screen it
// drives. Screens register a ControllerData while they are open.
class SolvaneActionsAssessor final : public SingletonBehaviour<SolvaneActionsAssessor>,
                                     private SolvaneActions::IUIActions {
public:
    enum class ActionMapID : int { System, Main, UI, ADV, UICommon };

    // On from the start, and while no screen has registered: with `UI`, directions go from control to
    // control.
    ActionMapID initial_id = ActionMapID::System;

    // Whoever needs another map for a while restores the one that was current before.
    void SetCurrentActionMap(ActionMapID id);
    // A window that has come meanwhile keeps the keys.
    void RestoreActionMap(ActionMapID id);
    ActionMapID GetCurrentActionMapID() const { return log[0]; }
    // Of the last five; 0 is the newest.
    ActionMapID GetLog(int index) const { return log.at(size_t(index)); }
    void AddActionMap(ActionMapID id) { SetMapEnabled(id, true); }
    void RemoveActionMap(ActionMapID id) { SetMapEnabled(id, false); }
    void SetOnlyAction(ActionMapID id, std::string_view actionName);
    void EnableActionMap() { actions->Enable(); }
    void DisableActionMap() { actions->Disable(); }
    SolvaneActions& GetActions() const { return *actions; }

    // Whether a gamepad drives the game; on phones also only when the player's option allows it.
    static bool GetIsControllerMode();
    // Whether the player is told of keys or a gamepad's buttons. In the field, a mouse beside the keyboard
    // changes nothing.
    static bool ShowsKeys();
    // The same, or the keyboard does.
    bool IsDriven() const { return keyboard_ || GetIsControllerMode(); }
    bool IsConnectGamepad() const { return current_gamepad; }
    bool SelectableUI() const { return current_gamepad; }

    // Replaces an older record of the same name.
    void SetCurrentControllerData(std::shared_ptr<ControllerData> data);
    // The same for a screen under all others. What stands over it stays there, and keeps the keys.
    void SetLowestControllerData(std::shared_ptr<ControllerData> data);
    // A screen hears something else from now on. What stands over it stays there.
    void ReplaceControllerData(const std::shared_ptr<ControllerData>& before,
                               std::shared_ptr<ControllerData> data);
    // With `removeOnly` nothing is driven until the next registration.
    void RemoveControllerData(std::string key, bool removeOnly = false);
    // Leaves a newer one of its name alone.
    void RemoveControllerData(const std::shared_ptr<ControllerData>& data, bool removeOnly = false);
    void ExcludeExceptSpecifiedData(const std::string& key, bool removeOnly = false);
    // The one with the highest priority, the newest of these; a negative priority never counts.
    std::shared_ptr<ControllerData> GetCurrentControllerData() const;
    void UpdateSetController();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void SetMapEnabled(ActionMapID id, bool enabled);
    void SwitchCurrent();
    void OnNavigate(const ActionContext& context) override;
    void OnSubmit(const ActionContext& context) override;

    std::unique_ptr<SolvaneActions> actions;
    std::deque<ActionMapID> log;
    bool current_gamepad = false;
    // Without a gamepad, screens are driven by the keyboard once the player uses it.
    bool keyboard_ = false;
    bool hasKeys_ = false;
    std::vector<std::shared_ptr<ControllerData>> controllerData;
    std::shared_ptr<ControllerData> currentData;
};

}
