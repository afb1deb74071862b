#pragma once

namespace engine {

// Calculations for virtual cameras. Angles are in degrees: pitch is positive downwards, yaw to the right.

// Returns how far a damped movement gets in `step` seconds if `amount` is the distance to the goal. After
// `seconds`, a hundredth of the distance is left. If `step` is negative, returns the whole distance.
float Damp(float amount, float seconds, float step);
glm::vec3 Damp(glm::vec3 amount, glm::vec3 seconds, float step);

// The pitch and yaw from the view direction of `from` to `direction`. `Turned` applies them to a rotation.
glm::vec2 PitchAndYaw(glm::quat from, glm::vec3 direction);
glm::quat Turned(glm::quat from, glm::vec2 pitch_and_yaw);
// Keeps the view direction and removes the roll.
glm::quat Upright(glm::quat rotation);

// Follows a goal with damping. The class assumes that the goal moved evenly during the frame, so that the
// distance to the goal doesn't depend on the frame rate.
class DampedPoint {
public:
    void Reset(glm::vec3 goal) { place_ = goal_ = goal; }
    void Move(glm::vec3 way) {
        place_ += way;
        goal_ += way;
    }
    // `seconds` is the damping time for each axis; see Damp.
    glm::vec3 Follow(glm::vec3 goal, glm::vec3 seconds, float step);

private:
    glm::vec3 place_ = {0, 0, 0}, goal_ = {0, 0, 0};
};

// Predicts the position of a moving target from its smoothed speed.
class PositionPredictor {
public:
    float smoothing = 0;

    void Reset() { known_ = false; }
    void Add(glm::vec3 position, float step);
    void Shift(glm::vec3 way) { last_ += way; }
    glm::vec3 DeltaAfter(float seconds) const { return velocity_ * seconds; }

private:
    bool known_ = false;
    glm::vec3 last_ = {0, 0, 0}, velocity_ = {0, 0, 0};
};

}
