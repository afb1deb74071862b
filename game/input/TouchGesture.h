#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// Recognises the gestures of one finger that turns an object, and of two fingers that scale it.
class TouchGesture final : public Behaviour {
public:
    bool _rotate = false, _pinch = false;
    // A movement across the whole screen turns the object by `_rotateValue` degrees, or changes its scale by
    // `_pinchValue`.
    float _rotateValue = 100;
    float _pinchValue = 1;
    float _pinchMin = 1, _pinchMax = 5;

    void SetRotateAction(Callback<float> action) { _rotateAction = std::move(action); }
    void SetPinchAction(Callback<float> action) { _pintchAction = std::move(action); }
    void SetPinchScale(float scale) { _pinchScale = scale; }
    void SetPinchScaleFromPinchMin() { _pinchScale = _pinchMin; }
    float GetPinchScale() const { return _pinchScale; }
    // Where the current scale lies between the smallest (0) and the largest (1).
    float GetPinchRate() const;
    float GetPinchScaleFromRate(float rate) const;
    float ClampPinch(float scale) const { return std::clamp(scale, _pinchMin, _pinchMax); }

protected:
    void OnFrame() override;

private:
    Callback<float> _rotateAction, _pintchAction;
    // The finger's previous position, as a fraction of the screen. Empty unless exactly one finger is down.
    std::optional<glm::vec2> _touchPos;
    // The previous distance between two fingers, as a fraction of the screen. Empty while fewer than two
    // fingers are down.
    std::optional<float> _distance;
    float _pinchScale = 1;
};

}
