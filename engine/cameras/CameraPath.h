#pragma once

#include "engine/cameras/CameraMath.h"
#include "engine/cameras/VirtualCamera.h"

namespace engine {

// A smooth curve through `points`, which are relative to the path's object.
class CameraPath final : public Behaviour {
public:
    std::vector<glm::vec3> points;

    // `place` is an index into `points`. For example, 1.5 lies between points[1] and points[2].
    glm::vec3 At(float place) const;
    // Returns the place on the path (see At) that is nearest to `point`.
    float Nearest(glm::vec3 point) const;
};

// Keeps the camera on a path, near its target.
class PathBody final : public CameraModifier {
public:
    Ref<CameraPath> path;
    // The camera stays this far behind the place on the path that is nearest to the target. 1 is the distance
    // from one of the path's `points` to the next.
    float behind = 0;
    float damping = 0.6f;

    PipelineStep GetPipelineStep() const override { return PipelineStep::Body; }
    void Apply(CameraState& state, float seconds) override;

private:
    DampedPoint place_;
};

}
