#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Dims the screen around the control that the player is to use.
class TutorialMask final : public Behaviour {
public:
    Ref<HoleMask> _mask;
    Ref<Label> _label;
    Ref<CustomButton> _button;

    Task<> Initialize();
    void ResetTutorial();
    void SetMask(bool enabled) { _mask->object().SetActive(enabled); }
    void SetText(std::string text) { _label->text = std::move(text); }
    void SetButton(bool enabled) { _button->object().SetActive(enabled); }
    // Runs once, with the next tap.
    void SetTapCallback(Callback<> callback) { _tapAction = std::move(callback); }

protected:
    void OnCreate() override;

private:
    Callback<> _tapAction;
};

}
