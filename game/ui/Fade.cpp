#include "game/ui/Fade.h"

#include "engine/core/Time.h"

namespace solvane {

void Fade::SetFadeColor(Color color) {
    color_ = color;
    SetValue(_fadeValue);
}

void Fade::SetValue(float value) {
    _fadeValue = value;
    _fade->color = {color_.r, color_.g, color_.b, color_.a * value};
    _fade->SetEnabled(value > 0);
}

void Fade::Start(State state, Color color, float seconds, Callback<> callback) {
    if (_state == state) return;
    _state = state;
    color_ = color;
    // Its callback may start yet another fade, which then is the newest.
    std::exchange(_callback, {})();
    if (_state != state) return callback();
    _callback = std::move(callback);
    seconds_ = seconds;
    end_ = Time::UnscaledNow() + seconds;
    OnLateFrame();
}

void Fade::OnLateFrame() {
    if (_state != State::FadeOut && _state != State::FadeIn) return;
    bool covering = _state == State::FadeOut;
    double left = end_ - Time::UnscaledNow();
    if (left > 0) {
        float rest = float(left) / seconds_;
        return SetValue(covering ? 1 - rest : rest);
    }
    SetValue(covering ? 1 : 0);
    _state = covering ? State::Fade : State::Idle;
    std::exchange(_callback, {})();
}

}
