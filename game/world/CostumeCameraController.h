#pragma once

#include "engine/render/Camera.h"
#include "game/input/TouchGesture.h"

namespace solvane {

// Controls the camera in front of a character in a menu. In default mode, the character stands beside the
// menu's panels. In view mode, only the character is on the screen, and the player can rotate the view and
// zoom with fingers, mouse or stick. This object is at the character's feet, and the camera is its child.
class CostumeCameraController final : public Behaviour {
public:
    struct CostumeCameraParameter {
        // The camera's local position.
        float x = 0, y = 0;
        // Half the height that the camera shows, in metres.
        float size = 1;
        // Rotation of the camera around the character, in degrees.
        float angle = 0;
    };

    Ref<Camera> _camera;
    // The gesture for view mode. Its `_pinchMin` and `_pinchMax` limit the pinch scale and also the camera's
    // `size`, which shrinks while the pinch scale grows.
    Ref<TouchGesture> _touchGesture;
    // For default mode: where the character appears, as a fraction of the screen's width, and the height of
    // the camera above the head joint, in metres.
    float _screenX = 0.25f;
    float _cameraPositionOffsetY = 0;
    // Height of the face above the head joint, in metres.
    float _faceHeight = 0.14f;
    CostumeCameraParameter _default, _view;
    float _animationTime = 0.2f;
    // How much a fully tilted stick changes the rotation (in degrees) and the pinch scale in each 1/60 s.
    float _rotateCoefficient = 1, _scaleCoefficient = 0.02f;

    // Sets the height of the head joint above the ground; null if the model has no head joint. In view mode,
    // the camera moves to the head when the player zooms in. Default mode keeps using the first height, so
    // that the camera doesn't move when the costume changes.
    void SetHeadHeight(std::optional<float> height);
    void SetDefaultMode();
    void SetViewMode();
    void SetRotateValue(float value) { _rotateValue = _rotateCoefficient * value; }
    void SetAddScaleValue(float value) { _addScaleValue = _scaleCoefficient * value; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ChangeMode(bool is_view);
    CostumeCameraParameter TargetParameter() const;
    void SetParameter(const CostumeCameraParameter& parameter);
    void RotateCamera(float degrees);
    void ScaleCamera();

    std::optional<float> head_height_, first_head_height_;
    CostumeCameraParameter from_, now_;
    float time_ = 0;
    bool is_view_ = false;
    float _rotateValue = 0, _addScaleValue = 0;
};

}
