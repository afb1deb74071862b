#pragma once

#include "engine/cameras/CameraMath.h"
#include "engine/cameras/VirtualCamera.h"

namespace engine {

// What a stick does to a value. It takes a while until that is at full speed, and until it stands again.
struct CameraAxis {
    float value = 0;
    float maxSpeed = 0, accelTime = 0, decelTime = 0;
    // From -1 to 1.
    float input = 0;

    void Step(float seconds);

private:
    float speed_ = 0;
};

// Stands on one of the rings around whom it follows. The vertical axis goes from the lowest ring (0) over the
// middle one to the highest (1). The horizontal one holds the degrees by which the camera is still to go
// around.
class FreeLookCamera final : public VirtualCamera {
public:
    struct Rig {
        // Of the ring, above the target and around it.
        float height = 0, radius = 1;
        // In seconds, upwards and over the ground.
        float yDamping = 0, zDamping = 0;
        // Holds the aim; the camera looks as the aims of the two nearest rings say.
        Ref<SceneObject> object;
    };

    // The highest first.
    std::array<Rig, 3> rigs;
    CameraAxis xAxis, yAxis;

protected:
    void Compose(CameraState& state, float seconds) override;
    std::vector<CameraStage*> AllStages() const override;
    // On the ring, in the direction in which it was put.
    void OnPlaced(glm::vec3 position) override;

private:
    // Between the rings, on a smooth curve.
    float AtHeight(float Rig::* measure) const;
    glm::vec3 Offset() const;
    glm::vec3 FollowTarget(float seconds);
    glm::quat Aim(const CameraState& state, float seconds);

    // In degrees around the height, and between the rings.
    float heading_ = 0, vertical_ = 0.5f;
    DampedPoint point_;
    glm::vec3 offsetBefore_ = {0, 0, 0};
};

}
