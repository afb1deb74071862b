#pragma once

#include "engine/cameras/VirtualCamera.h"

namespace engine {

// If there are walls between a camera and its target, moves the camera in front of them, and slowly back when
// the view is free again.
class CameraObstacles final : public CameraModifier {
public:
    uint32_t layers = 0xffffffff;
    // The layers whose obstacles OccluderFader fades; they must also be in `layers`. The camera moves quickly
    // in front of these obstacles, but never nearer to the target than `nearest` metres. In front of all
    // others it jumps at once.
    uint32_t fading = 0;
    float nearest = 2.3f;
    // The distance in metres around the camera that is kept free of obstacles.
    float radius = 0.2f;
    // How long the camera takes to move back when the view is free again.
    float returnSeconds = 1;

    PipelineStep GetPipelineStep() const override { return PipelineStep::Finish; }
    void Apply(CameraState& state, float seconds) override;
    void OnTargetWarped(const SceneObject& target, glm::vec3 way) override { hasJumped_ = true; }

private:
    // Returns how far the camera may be from the target, which is at `from`. Obstacles on the layers `mask`
    // between them reduce this distance, but only down to `least` metres.
    float FreeDistance(glm::vec3 from, const CameraState& state, uint32_t mask, float least) const;
    // How far the camera is moved towards its target, as a fraction of the distance between them.
    float pullFraction_ = 0;
    // Whether the target has jumped since the last frame. The camera must then be in front of all obstacles
    // at once.
    bool hasJumped_ = false;
    // The remaining seconds for which the view must stay free before the camera moves back. Without this
    // wait, the camera would tremble when it passes a row of posts or trees.
    float wait_ = 0;
};

}
