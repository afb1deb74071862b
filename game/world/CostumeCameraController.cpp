/*
 * Moves an orthographic camera between two placements and lets the player steer it in one of them.
 * ChangeMode takes the current parameters as the start and restarts the timer, and OnFrame eases
 * towards the target. Once view mode has arrived, gestures and stick change `now_` directly. Every
 * change is applied through SetParameter, so `now_` matches the camera and a new transition starts
 * without a jump.
 */
#include "game/world/CostumeCameraController.h"

namespace solvane {

void CostumeCameraController::OnStart() {
    _touchGesture->SetRotateAction({this, &CostumeCameraController::RotateCamera});
    _touchGesture->SetPinchAction({this, [this](float) { ScaleCamera(); }});
    // A timer that has already run out makes the first frame apply the default placement at once
    // instead of easing in from zero.
    time_ = _animationTime;
}

void CostumeCameraController::SetHeadHeight(std::optional<float> height) {
    head_height_ = height;
    if (!first_head_height_) first_head_height_ = height;
}

void CostumeCameraController::SetDefaultMode() {
    _touchGesture->_rotate = _touchGesture->_pinch = false;
    ChangeMode(false);
}

void CostumeCameraController::SetViewMode() {
    _touchGesture->SetPinchScaleFromPinchMin();
    _rotateValue = _addScaleValue = 0;
    ChangeMode(true);
}

void CostumeCameraController::ChangeMode(bool is_view) {
    is_view_ = is_view;
    from_ = now_;
    time_ = 0;
}

CostumeCameraController::CostumeCameraParameter CostumeCameraController::TargetParameter() const {
    if (is_view_) return _view;
    constexpr float usual_height = 1.48f;
    CostumeCameraParameter wanted = _default;
    // The view is 2 * size * aspect wide. With `_screenX` 0.25, size 1 and aspect 1.6, the camera
    // moves 0.8 sideways, a quarter of the width of 3.2, which puts the character a quarter of the
    // way across.
    wanted.x = (1 - 2 * _screenX) * wanted.size * _camera->Aspect();
    wanted.y = first_head_height_.value_or(usual_height) + _cameraPositionOffsetY;
    return wanted;
}

void CostumeCameraController::SetParameter(const CostumeCameraParameter& parameter) {
    now_ = parameter;
    Transform& camera = _camera->transform();
    camera.SetLocalPosition({now_.x, now_.y, camera.LocalPosition().z});
    _camera->orthographicSize = now_.size;
    transform().SetLocalRotation(FromDegrees({0, now_.angle, 0}));
}

void CostumeCameraController::OnFrame() {
    const bool is_free = is_view_ && time_ >= _animationTime;
    if (!is_free) {
        time_ = std::min(time_ + Time::Delta(), _animationTime);
        const float part = glm::smoothstep(0.0f, _animationTime, time_);
        // Computed anew in each frame. Default mode never becomes free, so it keeps following a
        // changed aspect ratio even after the transition.
        const CostumeCameraParameter to = TargetParameter();
        // Rotate the shorter way round.
        const float turn = std::remainder(to.angle - from_.angle, 360.0f);
        // From 350 to 10 degrees, `turn` is 20, so the angle ends at 370, which is the same
        // direction.
        SetParameter({glm::mix(from_.x, to.x, part), glm::mix(from_.y, to.y, part),
                      glm::mix(from_.size, to.size, part), from_.angle + turn * part});
        _touchGesture->_rotate = _touchGesture->_pinch = is_view_ && time_ >= _animationTime;
        return;
    }
    // Stick values are per 1/60 s. A frame of 1/30 s counts as 2, which keeps the speed
    // independent of the frame rate.
    const float frames = Time::Delta() * 60;
    if (_rotateValue != 0) RotateCamera(_rotateValue * frames);
    if (_addScaleValue == 0) return;
    // Storing the result in the gesture lets stick and pinch continue from the same scale.
    _touchGesture->SetPinchScale(
        _touchGesture->ClampPinch(_touchGesture->GetPinchScale() + _addScaleValue * frames));
    ScaleCamera();
}

void CostumeCameraController::RotateCamera(float degrees) {
    now_.angle += degrees;
    SetParameter(now_);
}

void CostumeCameraController::ScaleCamera() {
    const float near = _touchGesture->GetPinchRate();
    now_.y = glm::mix(_view.y, head_height_ ? *head_height_ + _faceHeight : _view.y, near);
    // A higher pinch rate shows less: with limits 0.5 and 1.5, a rate of 0.25 gives a size of
    // 1.25.
    now_.size = glm::mix(_touchGesture->_pinchMax, _touchGesture->_pinchMin, near);
    SetParameter(now_);
}

}
