#pragma once

#include "engine/ui/StateAnimation.h"

namespace solvane {

// Plays the named animations of a widget ("In", "Out", "Loop" …) and tells when one has run to its end.
class UISimpleAnimationPlayer final : public Behaviour {
public:
    // The callback runs once at the end of the animation, unless another Play or a Stop comes first. With
    // `callbackOnDisable` it also runs when the object is switched off before the end.
    void Play(std::string_view inStateName, Callback<> inCallback = {}, bool callbackOnDisable = false);
    // Plays an animation. The task ends with the animation, or at once if the object is hidden or removed.
    Task<> PlayToEnd(std::string_view inStateName);
    // Starts at a random moment of the animation.
    void PlayRandom(std::string_view inStateName, Callback<> inCallback = {}, bool callbackOnDisable = false);
    void Stop(std::string_view inStateName = "");
    void SetLastFrame(std::string_view inStateName);
    // Stays true if the object is disabled during an animation, unless that animation was played with
    // `callbackOnDisable`.
    bool isPlaying() const { return _playWatcher; }
    bool isPlaying(std::string_view inStateName) const;
    void Pause();
    void UnPause();
    void SetSpeedCurrentState(float inSpeed);

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    using State = StateAnimation::State;
    StateAnimation* Animation() const;
    bool Prepare(State* state, std::string_view name, Callback<> callback, bool callbackOnDisable);

    State* _currentState = nullptr;
    // Whether the current animation has an end to watch for. False for looping animations.
    bool _playWatcher = false;
    State* watchedState_ = nullptr;
    bool backwards_ = false;
    Callback<> watchedCallback_;
    Callback<> _callback;
    bool _isPause = false;
    float _pauseSpeed = 1;
};

}
