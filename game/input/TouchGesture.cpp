/*
 * Turns the touches of a frame into rotation steps and a pinch scale, and passes them to the bound
 * callbacks.
 */
#include "game/input/TouchGesture.h"

#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"

namespace solvane {

// An empty range gives 0 instead of a division by zero. With limits 1 and 5, a scale of 2 gives
// 0.25.
float TouchGesture::GetPinchRate() const {
    return _pinchMax > _pinchMin ? std::clamp((_pinchScale - _pinchMin) / (_pinchMax - _pinchMin), 0.0f, 1.0f)
                                 : 0;
}

float TouchGesture::GetPinchScaleFromRate(float rate) const {
    return _pinchMin + std::clamp(rate, 0.0f, 1.0f) * (_pinchMax - _pinchMin);
}

void TouchGesture::OnFrame() {
    std::vector<glm::vec2> touches = Input::Touches();
    // The mouse works like one finger.
    if (const auto mouse = Input::PressedPoint(); mouse && touches.empty()) touches = {*mouse};
    for (glm::vec2& touch : touches)
        touch /= glm::vec2(GraphicsDevice::Size());
    // Forgetting the old value when the finger count no longer fits makes the next gesture's first
    // frame just record a start, so the object doesn't jump.
    if (touches.size() != 1) _touchPos.reset();
    if (touches.size() < 2) _distance.reset();
    if (touches.size() == 1 && _rotate) {
        if (_touchPos) _rotateAction((touches[0].x - _touchPos->x) * _rotateValue);
        _touchPos = touches[0];
    } else if (touches.size() > 1 && _pinch) {
        float distance = glm::distance(touches[0], touches[1]);
        if (_distance) {
            _pinchScale = ClampPinch(_pinchScale + (distance - *_distance) * _pinchValue);
            _pintchAction(_pinchScale);
        }
        _distance = distance;
    }
}

}
