/*
 * Connects the button to a callback that is looked up at each click, so it can be replaced later.
 */
#include "game/ui/BackButton.h"

namespace solvane {

void BackButton::OnCreate() {
    _animationPlayer = object().Get<UISimpleAnimationPlayer>();
    _button->AddClickEvent({this, [this] { _callback(); }});
}

void BackButton::Initialize(std::string text, Callback<> callback) {
    SetText(std::move(text));
    SetCallback(std::move(callback));
}

}
