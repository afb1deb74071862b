#pragma once

#include "engine/cameras/VirtualCamera.h"

namespace engine {

// Brings a camera before the walls that stand between it and whom it follows, at once, and softly back. Some
// don't bring it nearer than he can be seen from; a ClearSight fades them.
class CameraObstacles final : public CameraStage {
public:
    uint32_t layers = 0xffffffff;
    // Some of these, and how near they bring it.
    uint32_t fading = 0;
    float nearest = 2.3f;
    // Kept free around the camera.
    float radius = 0.2f;
    // Until it is back again.
    float returnSeconds = 1;

    Turn GetTurn() const override { return Turn::Finish; }
    void Apply(CameraState& state, float seconds) override;
    void TargetWarped(const SceneObject& target, glm::vec3 way) override { missing_ = wait_ = 0; }

private:
    // From the target to the first wall.
    float Free(glm::vec3 from, const CameraState& state) const;
    // Of the whole distance.
    float missing_ = 0;
    // Seconds for which the way back must still be free, or posts and trees in a row would make it tremble.
    float wait_ = 0;
};

}
