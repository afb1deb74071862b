#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// One finger turns something, two fingers make it larger or smaller.
class TouchGesture final : public Behaviour {
public:
    bool _rotate = false, _pinch = false;
    // What a finger's way across the whole screen counts.
    float _rotateValue = 100;
    float _pinchValue = 1;
    float _pinchMin = 1, _pinchMax = 5;

    void SetRotateAction(Callback<float> action) { _rotateAction = std::move(action); }
    void SetPinchAction(Callback<float> action) { _pintchAction = std::move(action); }
    void SetPinchScale(float scale) { _pinchScale = scale; }
    void SetPinchScaleFromPinchMin() { _pinchScale = _pinchMin; }
    float GetPinchScale() const { return _pinchScale; }
    // From 0 to 1 between the smallest and the largest scale.
    float GetPinchRate() const;
    float GetPinchScaleFromRate(float rate) const;
    float ClampPinch(float scale) const { return std::clamp(scale, _pinchMin, _pinchMax); }

protected:
    void OnFrame() override;

private:
    Callback<float> _rotateAction, _pintchAction;
    // In parts of the screen; none before a finger, or the second one, went down.
    std::optional<glm::vec2> _touchPos;
    std::optional<float> _distance;
    float _pinchScale = 1;
};

}
