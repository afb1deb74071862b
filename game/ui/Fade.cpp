/*
 * Moves a cover between clear and opaque using unscaled time: Start records the end time, and
 * OnLateFrame derives each value from the time left.
 */
#include "game/ui/Fade.h"

#include "engine/core/Time.h"

namespace solvane {

void FadeUI::fadeValue(float value) {
    _fadeValue = value;
    SetEnabled(value > 0);
}

void FadeUI::Draw(DrawList& list, glm::vec2 area) {
    Box box{{0, 0}, area};
    if (_maskTexture)
        list.AddWipe(box, _maskTexture, TintedColor(), _fadeValue);
    else
        list.AddBox(box, {.color = Faded(TintedColor(), _fadeValue)});
}

void Fade::Start(State state, Color color, float seconds, Callback<> callback) {
    if (_state == state) return;
    _state = state;
    SetFadeColor(color);
    // The callback of the interrupted fade may start another fade, which then replaces this one.
    std::exchange(_callback, {})();
    if (_state != state) return callback();
    _callback = std::move(callback);
    seconds_ = seconds;
    end_ = Time::UnscaledNow() + seconds;
    // Apply the first value now. A fade of 0 seconds also ends here, before the division by
    // seconds_ is reached.
    OnLateFrame();
}

void Fade::OnLateFrame() {
    if (_state != State::FadeOut && _state != State::FadeIn) return;
    bool covering = _state == State::FadeOut;
    double left = end_ - Time::UnscaledNow();
    if (left > 0) {
        float rest = float(left) / seconds_;
        return _fade->fadeValue(covering ? 1 - rest : rest);
    }
    _fade->fadeValue(covering ? 1 : 0);
    // Leave the running state before the callback, or Start would ignore a fade of the same kind
    // requested there.
    _state = covering ? State::Fade : State::Idle;
    std::exchange(_callback, {})();
}

}
