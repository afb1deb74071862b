#pragma once

#include "game/input/ControllerData.h"

namespace solvane {

// Covers the HUD while a character in the field talks. A tap advances the talk, and the back key asks whether
// to skip the rest of the talk.
class SeamlessFieldMessageTouchPanel final : public Behaviour {
public:
    // Set by the object's template in content/. `_button` covers the whole panel, and `skip_button` asks
    // whether to skip the rest of the talk.
    Ref<CustomButton> _button, skip_button;

    void AddEvent(Callback<> in_touch, Callback<> in_skip);
    // Binds the gamepad: `in_input` does the same as a tap, and the cancel button the same as `skip_button`.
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
