#pragma once

#include "game/input/ControllerData.h"

namespace solvane {

// Covers the display while somebody of the field talks: a touch leads on, and the back key asks whether to
// skip the rest. It goes with the talk.
class SeamlessFieldMessageTouchPanel final : public Behaviour {
public:
    // Set by the template: all of it, and what asks as the back key does.
    Ref<CustomButton> _button, skip_button;

    void AddEvent(Callback<> in_touch, Callback<> in_skip);
    // This input of the gamepad does what a touch does, and its way back asks whether to skip.
    void SetController(std::string in_name, ControllerData::UICommonType in_input, Callback<> in_touch);
    void SkipPopup() { AskForSkip().Forget(); }

protected:
    void OnCreate() override;
    void OnRemove() override;

private:
    Task<> AskForSkip();

    Callback<> _skipEvent;
    std::string controller_name;
};

}
