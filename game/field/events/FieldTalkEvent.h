#pragma once

#include "game/field/events/TaskEvent.h"
#include "game/input/ControllerData.h"

namespace solvane {

class SeamlessCameraController;
class SeamlessFieldMessageTouchPanel;

// A character in the field talks to the player, who advances the talk with a tap or the gamepad and may skip
// the rest. Most of the HUD is hidden meanwhile. The talk also ends when the character is removed.
class FieldTalkEvent : public TaskEvent {
public:
    void Exit() override;

protected:
    // The input that advances the talk. `name` is the key of the talk's ControllerData, so each subclass of
    // FieldTalkEvent needs a different name.
    struct Controller {
        const char* name;
        ControllerData::UICommonType input;
    };
    FieldTalkEvent(Controller in_controller) : controller(in_controller) {}

    // Call this right after creating the event, as the talk begins in the next frame.
    void SetTalk(Ref<SeamlessCameraController> in_camera, Callback<> in_on_exit);
    void LoadVoice(const std::string& in_addressable_name);
    static void PlayVoice(const std::string& in_addressable_name, const std::string& in_cue_name);

    virtual bool IsThere() const = 0;
    // Shows all lines, one after the other.
    virtual Task<> Talk() = 0;
    // Whether the talk is over: this event was removed, the player has skipped the rest, or the speaker is
    // gone. Check this after every wait.
    bool IsOver() const { return IsDestroyed() || is_skipped || !IsThere(); }
    // Waits until the player advances the talk. False if the talk is over.
    Task<bool> WaitForPlayer();

    // Null until the talk begins.
    Ref<SeamlessFieldMessageTouchPanel> _touchPanel;
    bool goes_on = false;

    void OnDestroyed() override;

private:
    Task<MainStateEvent> Run() final;
    static void SetButtonsActive(bool in_active);

    const Controller controller;
    Ref<SeamlessCameraController> _cameraController;
    Callback<> _onExitEvent;
    std::vector<std::string> voices;
    bool is_skipped = false;
};

}
