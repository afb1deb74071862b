#pragma once

#include "engine/cameras/CameraMath.h"
#include "engine/cameras/CameraTargetGroup.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Curve.h"
#include "game/field/main/ScreenGuides.h"

namespace solvane {

// Moves a virtual camera without turning it, so that the followed object stays inside an area of the screen
// (see ScreenGuides) and at a certain distance. If the camera follows a CameraTargetGroup, the whole group
// stays in view.
class SVCameraFramingTransposer final : public CameraModifier, public ScreenGuides {
public:
    enum class FramingMode { Horizontal, Vertical, HorizontalAndVertical, None };
    enum class AdjustmentMode { ZoomOnly, DollyOnly, DollyThenZoom };
    static constexpr float kMinimumCameraDistance = 0.01f, kMinimumGroupSize = 0.01f;

    // The point of the followed object that the camera tracks, in the object's own space.
    glm::vec3 m_TrackedObjectOffset = {0, 0, 0};
    float m_LookaheadTime = 0;
    float m_LookaheadSmoothing = 0;
    bool m_LookaheadIgnoreY = false;
    float m_XDamping = 1, m_YDamping = 1, m_ZDamping = 1;
    // Damps only movements of the target, not turns of the camera.
    bool m_TargetMovementOnly = true;
    float m_CameraDistance = 10, m_DeadZoneDepth = 0;
    bool m_UnlimitedSoftZone = false;
    bool m_CenterOnActivate = true;
    // Damping and dead zone as functions of the horizontal distance (|x| + |z|) between the followed object
    // and the object that the camera looks at. An empty curve doesn't change its setting.
    Curve m_x_damping_curve, m_y_damping_curve, m_z_damping_curve;
    Curve m_dead_zone_width_curve, m_dead_zone_height_curve;

    // Settings for following a CameraTargetGroup
    FramingMode m_GroupFramingMode = FramingMode::HorizontalAndVertical;
    AdjustmentMode m_AdjustmentMode = AdjustmentMode::ZoomOnly;
    // The fraction of the screen that the followed group of targets fills.
    float m_GroupFramingSize = 0.8f;
    float m_MaxDollyIn = 5000, m_MaxDollyOut = 5000, m_MinimumDistance = 1, m_MaximumDistance = 5000;
    float m_MinimumFOV = 3, m_MaximumFOV = 60, m_MinimumOrthoSize = 1, m_MaximumOrthoSize = 5000;

    // The target point, including the predicted movement.
    glm::vec3 TrackedPoint = {0, 0, 0};

    PipelineStep GetPipelineStep() const override { return PipelineStep::BodyAfterAim; }
    void Apply(CameraState& state, float seconds) override;
    void TakeOver(const CameraState& other) override;
    void OnTargetWarped(const SceneObject& target, glm::vec3 way) override;
    void ForcePosition(glm::vec3 position, glm::quat rotation) override;

private:
    // The group's bounds, seen from this position and rotation.
    struct GroupView {
        CameraTargetGroup::Bounds bounds;
        glm::vec3 position = {0, 0, 0};
        glm::quat rotation = {1, 0, 0, 0};
    };

    bool IsValid() const { return Enabled() && Camera().follow; }
    glm::vec3 PointOf(const Ref<SceneObject>& target) const;
    void UpdateSqrMagnitudeParameter(float distance);
    void Begin(const CameraState& state);
    Ref<CameraTargetGroup> Group() const;
    glm::vec3 ComputeGroupBounds(const CameraTargetGroup& group, const CameraState& state);
    void GetScreenSpaceGroupBoundingBox(const CameraTargetGroup& group);
    float GetTargetHeight(glm::vec2 size, float aspect) const;
    float GroupHeight(const CameraLens& lens) const;
    float GroupDistance(float height, const CameraLens& lens) const;
    void Place(CameraState& state, glm::vec3 target, float distance, float seconds);
    void Zoom(CameraState& state, glm::vec3 target, float height, float seconds);

    glm::vec3 m_PreviousCameraPosition = {0, 0, 0};
    glm::quat m_prevRotation = {1, 0, 0, 0};
    float m_prevFOV = 0;
    bool m_InheritingPosition = false;
    PositionPredictor m_Predictor;
    GroupView LastBounds;
};

}
