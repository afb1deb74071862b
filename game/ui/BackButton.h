/*
 * Wraps a button, its label and its animations for going back from a menu. OnCreate finds the
 * animation player and binds the click, so In and Out can be used only after it has run.
 */
#pragma once

#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The button that leads back from a menu. Its text names the current page.
class BackButton final : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<CustomRichText> _label;

    void Initialize(std::string text, Callback<> callback);
    // Takes effect from the next click, without binding the button again.
    void SetCallback(Callback<> callback) { _callback = std::move(callback); }
    void SetText(std::string text) { _label->text = std::move(text); }
    // Sets the same label as SetText, but through the label's own fitting.
    void SetFitText(std::string text) { _label->SetFitText(std::move(text)); }
    void In() { _animationPlayer->Play("In"); }
    void Out() { _animationPlayer->Play("Out"); }
    void SetButtonEnabled(bool enabled) { _button->SetEnabled(enabled); }
    const Ref<CustomButton>& GetButton() const { return _button; }

protected:
    void OnCreate() override;

private:
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    Callback<> _callback;
};

}
