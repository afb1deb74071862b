#pragma once

#include "engine/render/Camera.h"
#include "game/input/TouchGesture.h"

namespace solvane {

// Shows somebody who stands in a menu: beside its panels, or alone on the screen, where the player turns him
// and comes nearer, by finger, mouse or stick. It stands at his feet, and its camera below it.
class CostumeCameraController final : public Behaviour {
public:
    struct CostumeCameraParameter {
        // Where the camera is.
        float x = 0, y = 0;
        // Half the height that it sees.
        float size = 1;
        // How far it has gone around him, in degrees.
        float angle = 0;
    };

    Ref<Camera> _camera;
    // Its pinch scale is how near the player is, in the sizes between which he can choose.
    Ref<TouchGesture> _touchGesture;
    // Beside the panels he is seen at this part of the screen's width, and the camera is this much above his
    // head.
    float _screenX = 0.25f;
    float _cameraPositionOffsetY = 0;
    // His face is this much above the joint of his head.
    float _faceHeight = 0.14f;
    CostumeCameraParameter _default, _view;
    float _animationTime = 0.2f;
    // For a whole stick's way, in a sixtieth of a second.
    float _rotateCoefficient = 1, _scaleCoefficient = 0.02f;

    // How high above the ground his head's joint is. Who is nearest sees his face. Beside the panels the
    // camera stays where it was for the first one, whatever he puts on.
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
    CostumeCameraParameter Wanted() const;
    void SetParameter(const CostumeCameraParameter& parameter);
    void RotateCamera(float degrees);
    void ScaleCamera();

    std::optional<float> head_, first_head_;
    CostumeCameraParameter from_, now_;
    float time_ = 0;
    bool is_view_ = false;
    float _rotateValue = 0, _addScaleValue = 0;
};

}
