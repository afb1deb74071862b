#pragma once

#include "game/field/events/TaskEvent.h"
#include "game/input/ControllerData.h"

namespace solvane {

class SeamlessCameraController;
class SeamlessFieldMessageTouchPanel;

// Somebody of the field talks to the player, who leads on with a touch or the gamepad and may skip the rest.
// The display makes way meanwhile. It also ends when whoever talks has gone.
class FieldTalkEvent : public TaskEvent {
public:
    void Exit() override;

protected:
    // What leads on, under a name that no other talk has.
    struct Controller {
        const char* name;
        ControllerData::UICommonType input;
    };
    FieldTalkEvent(Controller in_controller) : controller(in_controller) {}

    // Right after its making.
    void SetTalk(Ref<SeamlessCameraController> in_camera, Callback<> in_on_exit);
    void LoadVoice(const std::string& in_addressable_name);
    static void PlayVoice(const std::string& in_addressable_name, const std::string& in_cue_name);

    virtual bool IsThere() const = 0;
    // From the first line to the last.
    virtual Task<> Talk() = 0;
    // After every wait: somebody has gone, or the player has heard enough.
    bool IsOver() const { return IsDestroyed() || is_skipped || !IsThere(); }
    // False when it is over.
    Task<bool> WaitForPlayer();

    // None until the talk begins.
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
