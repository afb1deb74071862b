/*
 * Eases values and points towards goals and converts between directions and pitch and yaw. The
 * damped movements share one time scale, TimeConstant, and a negative step means a jump: Damp then
 * gives the whole distance, DampedPoint lands on its goal and PositionPredictor forgets its speed.
 */
#include "engine/cameras/CameraMath.h"

#include "engine/scene/Transform.h"

namespace engine {

static constexpr glm::vec3 up = {0, 1, 0}, forward = {0, 0, 1};

// `seconds` is the time after which a hundredth of the distance is left. Returns the time after which 1/e of
// the distance is left.
static float TimeConstant(float seconds) { return seconds / 4.605f; }

float Damp(float amount, float seconds, float step) {
    if (step < 0 || seconds < 1e-4f) return amount;
    // With `seconds` 1 and `step` 0.5, exp(-2.3) leaves a tenth, so 0.9 of `amount` is returned.
    return amount * (1 - std::exp(-step / TimeConstant(seconds)));
}

glm::vec3 Damp(glm::vec3 amount, glm::vec3 seconds, float step) {
    for (int axis = 0; axis < 3; ++axis)
        amount[axis] = Damp(amount[axis], seconds[axis], step);
    return amount;
}

static float AngleFromUp(glm::vec3 direction) {
    return glm::degrees(std::atan2(std::hypot(direction.x, direction.z), direction.y));
}

glm::vec2 PitchAndYaw(glm::quat from, glm::vec3 direction) {
    const glm::vec3 looks = from * forward;
    const float pitch = AngleFromUp(direction) - AngleFromUp(looks);
    // A vertical direction has no heading, so its yaw would be noise.
    const bool isSteep = std::hypot(direction.x, direction.z) < 1e-5f || std::hypot(looks.x, looks.z) < 1e-5f;
    if (isSteep) return {pitch, 0};
    const float yaw = glm::degrees(std::atan2(direction.x, direction.z) - std::atan2(looks.x, looks.z));
    // Takes the shorter way round: from 170 to -170 degrees the difference is -340, which becomes
    // 20.
    return {pitch, std::remainder(yaw, 360.0f)};
}

glm::quat Turned(glm::quat from, glm::vec2 pitch_and_yaw) {
    // Yaw turns about the world's up axis and pitch about the camera's own x axis, so an upright
    // camera gets no roll.
    return glm::angleAxis(glm::radians(pitch_and_yaw.y), up) * from *
           glm::angleAxis(glm::radians(pitch_and_yaw.x), glm::vec3(1, 0, 0));
}

glm::quat Upright(glm::quat rotation) { return LookRotation(rotation * forward); }

glm::vec3 DampedPoint::Follow(glm::vec3 goal, glm::vec3 seconds, float step) {
    for (int axis = 0; axis < 3; ++axis) {
        const float behind = TimeConstant(seconds[axis]);
        if (step <= 0 || behind < 1e-4f) {
            // A step of 0 keeps the point in place, and a negative one puts it on the goal.
            if (step != 0) place_[axis] = goal[axis];
            continue;
        }
        // The constant distance at which the damped point follows a goal that moves evenly.
        const float settled = (goal[axis] - goal_[axis]) / step * behind;
        const float left = std::exp(-step / behind);
        // For a goal at 2 m/s and 1 s of damping, `settled` is 0.43 m. Once the point trails by
        // that much, the bracket is 0 and the lag stays the same for any step.
        place_[axis] = goal[axis] - settled + (place_[axis] - goal_[axis] + settled) * left;
    }
    goal_ = goal;
    return place_;
}

void PositionPredictor::Add(glm::vec3 position, float step) {
    if (!known_ || step < 0) velocity_ = {0, 0, 0};
    // The first position after a Reset is only stored, as there is no earlier one to measure a
    // speed from.
    if (known_ && step > 1e-5f) {
        const glm::vec3 change = (position - last_) / step - velocity_;
        velocity_ += Damp(change, glm::vec3(smoothing / 30), step);
    }
    known_ = true;
    last_ = position;
}

}
