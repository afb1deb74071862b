/*
 * Starts named states of the object's StateAnimation and reports their end. Play and PlayRandom
 * let Prepare choose the starting point and set up the watch, then make the state current; OnFrame
 * checks the watched state and, at its end, stops it and runs the callback. The callback can be
 * held twice: in `watchedCallback_` for the end and, on request, in `_callback` for OnDisable.
 * While paused, Play and PlayRandom refuse to start anything until UnPause or Stop.
 */
#include "game/ui/UISimpleAnimationPlayer.h"

#include "engine/core/Random.h"

namespace solvane {

StateAnimation* UISimpleAnimationPlayer::Animation() const { return object().Get<StateAnimation>().Get(); }

bool UISimpleAnimationPlayer::Prepare(State* state, std::string_view name, Callback<> callback,
                                      bool callbackOnDisable) {
    if (!state) {
        log::Warning("no state name {}", name);
        return false;
    }
    // An animation that plays backwards starts at its end. Others start from the beginning if they have run
    // to their end before.
    if (state->speed < 0)
        state->normalizedTime = 1;
    else if (state->normalizedTime >= 1)
        state->normalizedTime = 0;
    // "Out" may play the clip of "In" backwards. If one of them interrupts the other, it begins at the pose
    // that the other has reached.
    bool turnsBack = _currentState && _currentState->name != name && _currentState->clip == state->clip &&
                     (_currentState->speed >= 0) != (state->speed >= 0);
    // If "In" is interrupted at 0.3, "Out" starts at 0.3 and plays back to 0, instead of starting
    // at 1.
    if (turnsBack) state->normalizedTime = _currentState->normalizedTime;
    if (callbackOnDisable) _callback = callback;
    // Looping animations have no end to watch for.
    _playWatcher = state->clip->wrap != Wrap::Loop && state->clip->wrap != Wrap::PingPong;
    watchedState_ = _playWatcher ? state : nullptr;
    watchedCallback_ = std::move(callback);
    // Remembered here, because Pause sets the speed to 0 and so loses its sign.
    backwards_ = state->speed < 0;
    return true;
}

void UISimpleAnimationPlayer::Play(std::string_view inStateName, Callback<> inCallback,
                                   bool callbackOnDisable) {
    if (_isPause) return log::Warning("Failed to play : AnimPlayer is pause");
    State* state = Animation()->Find(inStateName);
    if (!Prepare(state, inStateName, std::move(inCallback), callbackOnDisable)) return;
    // The same animation starts over, even if it has only reached 0.4, where Prepare would let it
    // go on. The test needs the previous `_currentState`, so it comes before the assignment.
    if (_currentState && _currentState->name == inStateName) state->normalizedTime = state->speed < 0 ? 1 : 0;
    _currentState = state;
    Animation()->Play(inStateName);
}

void UISimpleAnimationPlayer::PlayRandom(std::string_view inStateName, Callback<> inCallback,
                                         bool callbackOnDisable) {
    if (_isPause) return log::Warning("Failed to play : AnimPlayer is pause");
    State* state = Animation()->Find(inStateName);
    if (!Prepare(state, inStateName, std::move(inCallback), callbackOnDisable)) return;
    // Replaces the starting point that Prepare chose. From 0.75, an animation that plays forwards
    // once has a quarter left.
    state->normalizedTime = Random::Range(0.0f, 1.0f);
    _currentState = state;
    Animation()->Play(inStateName);
}

void UISimpleAnimationPlayer::OnFrame() {
    if (!watchedState_) return;
    if (backwards_ ? watchedState_->normalizedTime > 0 : watchedState_->normalizedTime < 1) return;
    if (backwards_) watchedState_->normalizedTime = 0;
    Animation()->Stop(watchedState_->name);
    // The members are cleared before the callback runs, because it may call Play, whose new watch
    // would otherwise be wiped.
    Callback<> callback = std::exchange(watchedCallback_, {});
    _currentState = watchedState_ = nullptr;
    _playWatcher = false;
    _callback = {};
    callback();
}

Task<> UISimpleAnimationPlayer::PlayToEnd(std::string_view inStateName) {
    TaskSource<> end;
    Play(inStateName, [end] { end.SetResult(); }, true);
    // A looping animation has no watched end, so its task ends at once too.
    if (!IsActive() || !isPlaying()) end.SetResult();
    return end.task();
}

// Drops the callback for the animation's end without running it. With a name, nothing happens
// unless that animation is the current one.
void UISimpleAnimationPlayer::Stop(std::string_view inStateName) {
    if (inStateName.empty()) {
        Animation()->StopAll();
    } else {
        if (!_currentState || _currentState->name != inStateName) return;
        Animation()->Stop(inStateName);
    }
    watchedState_ = nullptr;
    watchedCallback_ = {};
    _playWatcher = false;
    _isPause = false;
}

void UISimpleAnimationPlayer::SetLastFrame(std::string_view inStateName) {
    if (!Animation()) return;
    Stop();
    _currentState = nullptr;
    State* state = Animation()->Find(inStateName);
    if (!state) return log::Warning("no state name {}", inStateName);
    state->normalizedTime = state->speed > 0 ? 1 : 0;
    Animation()->Play(inStateName);
    // Applies the pose at once instead of leaving it to the next update.
    Animation()->Sample();
}

bool UISimpleAnimationPlayer::isPlaying(std::string_view inStateName) const {
    return Animation()->IsPlaying(inStateName);
}

void UISimpleAnimationPlayer::Pause() {
    // A second Pause must return here. Otherwise it would save the speed 0 in `_pauseSpeed`, and
    // UnPause would leave the animation standing still.
    if (std::exchange(_isPause, true) || !_currentState) return;
    _pauseSpeed = std::exchange(_currentState->speed, 0.0f);
}

void UISimpleAnimationPlayer::UnPause() {
    if (std::exchange(_isPause, false) && _currentState) _currentState->speed = _pauseSpeed;
}

void UISimpleAnimationPlayer::SetSpeedCurrentState(float inSpeed) {
    if (_currentState) _currentState->speed = inSpeed;
}

void UISimpleAnimationPlayer::OnDisable() {
    // While the object is disabled, OnFrame can't notice the animation's end, so run the callback now.
    watchedState_ = nullptr;
    Callback<> callback = std::exchange(_callback, {});
    if (callback) _playWatcher = false;
    callback();
}

}
