#pragma once

#include "engine/cameras/CameraMath.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Curve.h"
#include "game/field/main/ScreenGuides.h"

namespace solvane {

// Turns a virtual camera to keep its target inside an area of the screen (see ScreenGuides). The camera
// doesn't turn while the target is straight above or below the camera.
class SVCameraComposer final : public CameraModifier, public ScreenGuides {
public:
    // The point of the target that the camera looks at, in the target's own space.
    glm::vec3 m_TrackedObjectOffset = {0, 0, 0};
    // Seconds by which the target's movement is predicted.
    float m_LookaheadTime = 0;
    float m_LookaheadSmoothing = 0;
    bool m_LookaheadIgnoreY = false;
    float m_HorizontalDamping = 0.5f, m_VerticalDamping = 0.5f;
    // Whether the camera begins with the target in the middle of the dead zone.
    bool m_CenterOnActivate = true;
    // The target point, including the predicted movement.
    glm::vec3 TrackedPoint = {0, 0, 0};

    PipelineStep GetPipelineStep() const override { return PipelineStep::Aim; }
    void Prepare(CameraState& state, float seconds) override;
    void Apply(CameraState& state, float seconds) override;
    void OnTargetWarped(const SceneObject& target, glm::vec3 way) override;
    void ForcePosition(glm::vec3 position, glm::quat rotation) override;

private:
    // `mFovSoftGuideRect` is the dead zone and `mFovHardGuideRect` the soft zone (see ScreenGuides). Both are
    // fractions of the viewing angles `mFovH` (horizontal) and `mFov` (vertical), which are in degrees.
    struct FovCache {
        ScreenArea mFovSoftGuideRect, mFovHardGuideRect;
        float mFovH = 0, mFov = 0;

        void UpdateCache(const CameraLens& lens, const ScreenGuides& guides, float distance);
    };

    bool IsValid() const;
    glm::vec3 GetLookAtPointAndSetTrackedPoint(glm::vec3 point, float seconds);
    void KeepTrackedPointInFront(glm::vec3 camera, glm::vec3 point);
    glm::quat RotateToScreenBounds(glm::quat rotation, ScreenArea area, glm::vec3 direction,
                                   float seconds) const;
    // The rotation from which the camera turns in this frame: the rotation of the previous frame, plus the
    // turn around the target by the player or a script (`state.orbitRotation`).
    glm::quat PreviousRotation(const CameraState& state) const;

    glm::vec3 m_CameraPosPrevFrame = {0, 0, 0}, m_LookAtPrevFrame = {0, 0, 0};
    glm::vec2 m_ScreenOffsetPrevFrame = {0, 0};
    glm::quat m_CameraOrientationPrevFrame = {1, 0, 0, 0};
    PositionPredictor m_Predictor;
    FovCache mCache;
};

}
