#pragma once

#include "engine/cameras/CameraMath.h"
#include "engine/cameras/VirtualCamera.h"

namespace engine {

// A smooth way through points, which are relative to its object.
class CameraPath final : public Behaviour {
public:
    std::vector<glm::vec3> points;

    // From 0, the first point, to the last one.
    glm::vec3 At(float place) const;
    // Where on the way it is nearest to a point.
    float Nearest(glm::vec3 point) const;
};

// Keeps the camera on a path, beside whom it follows.
class PathBody final : public CameraStage {
public:
    Ref<CameraPath> path;
    // By how many points of the path it stays behind him.
    float behind = 0;
    float damping = 0.6f;

    Turn GetTurn() const override { return Turn::Body; }
    void Apply(CameraState& state, float seconds) override;

private:
    DampedPoint place_;
};

}
