#pragma once

namespace engine {

// What virtual cameras calculate with. Angles are in degrees: pitch looks down, yaw to the right.

// The part of an amount that a damped movement covers in this step: after `seconds` a hundredth is left. A
// step below 0 covers all of it.
float Damp(float amount, float seconds, float step);
glm::vec3 Damp(glm::vec3 amount, glm::vec3 seconds, float step);

// From where a rotation looks to a direction, and the way back.
glm::vec2 PitchAndYaw(glm::quat from, glm::vec3 direction);
glm::quat Turned(glm::quat from, glm::vec2 pitch_and_yaw);
// Without a roll.
glm::quat Upright(glm::quat rotation);

// Comes after a point. It assumes that the point moved evenly during the frame, so that frames of any length,
// however they vary, leave it as far behind.
class DampedPoint {
public:
    void Reset(glm::vec3 goal) { place_ = goal_ = goal; }
    void Move(glm::vec3 way) {
        place_ += way;
        goal_ += way;
    }
    // For each axis, as long as Damp takes.
    glm::vec3 Follow(glm::vec3 goal, glm::vec3 seconds, float step);

private:
    glm::vec3 place_ = {0, 0, 0}, goal_ = {0, 0, 0};
};

// Guesses where something will be soon, from its smoothed speed.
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
