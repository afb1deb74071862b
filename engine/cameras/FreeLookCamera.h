#pragma once

#include "engine/cameras/CameraMath.h"
#include "engine/cameras/VirtualCamera.h"

namespace engine {

// A value that the player changes with a stick. `accelTime` and `decelTime` are the seconds from standstill
// to full speed, and from full speed to standstill.
struct CameraAxis {
    float value = 0;
    float maxSpeed = 0, accelTime = 0, decelTime = 0;
    // From -1 to 1.
    float input = 0;

    void Step(float seconds);

private:
    float speed_ = 0;
};

// A camera that moves on three rings around its target. The vertical axis goes from the lowest ring (0)
// through the middle one (0.5) to the highest (1). The horizontal axis holds the degrees that the camera
// still has to turn around the target.
class FreeLookCamera final : public VirtualCamera {
public:
    struct Rig {
        // The ring's height above the target, and its radius.
        float height = 0, radius = 1;
        // Damping times in seconds: `yDamping` for vertical and `zDamping` for all horizontal movements.
        float yDamping = 0, zDamping = 0;
        // The object whose CameraModifiers turn the camera while it is at this ring. Between two rings, the
        // rotations are blended.
        Ref<SceneObject> object;
    };

    // From the highest to the lowest.
    std::array<Rig, 3> rigs;
    CameraAxis xAxis, yAxis;

protected:
    void Compose(CameraState& state, float seconds) override;
    std::vector<CameraModifier*> AllModifiers() const override;
    // Moves the camera to the place on the rings that lies in the direction of `position`.
    void OnPlaced(glm::vec3 position) override;

private:
    // Interpolates the member `measure` between the rigs, for the camera's present height.
    float AtHeight(float Rig::* measure) const;
    glm::vec3 Offset() const;
    glm::vec3 FollowTarget(float seconds);
    glm::quat Aim(const CameraState& state, float seconds);

    // The angle around the target in degrees, and the height: 0 at the lowest ring, 1 at the highest.
    float heading_ = 0, vertical_ = 0.5f;
    DampedPoint point_;
    glm::vec3 offsetBefore_ = {0, 0, 0};
};

}
