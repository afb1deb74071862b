/*
 * Moves a camera around its target on a surface spanned by three rings. The axes change heading
 * and height, which give an offset from the target. That offset is added to a damped copy of the
 * target's position, so the player's turns take effect at once while the target's movements are
 * smoothed. Rotation comes last, because the modifiers need the new position.
 */
#include "engine/cameras/FreeLookCamera.h"

#include <glm/gtx/quaternion.hpp>

namespace engine {

// Moves the value by the mean of the old and the new speed, so that the result doesn't depend on the frame
// rate.
void CameraAxis::Step(float seconds) {
    const float wanted = input * maxSpeed;
    const bool isFaster = std::abs(wanted) > std::abs(speed_);
    const float time = isFaster ? accelTime : decelTime;
    // With a time of 0, the speed jumps to the wanted one. Otherwise, a maxSpeed of 300 and a time
    // of 0.5 allow a change of 60 in 0.1 s, which from standstill moves the value by 3.
    const float change = time > 0 ? maxSpeed / time * seconds : std::abs(wanted - speed_);
    const float before = speed_;
    speed_ += std::clamp(wanted - speed_, -change, change);
    value += (before + speed_) / 2 * seconds;
}

// Interpolates along the parabola through the values that `measure` has in the three rigs.
float FreeLookCamera::AtHeight(float Rig::* measure) const {
    const float high = rigs[0].*measure, middle = rigs[1].*measure, low = rigs[2].*measure, y = vertical_;
    // Each factor is 1 at its own ring and 0 at the other two. Heights of 4, 2 and 1 give 1.375 at
    // a quarter of the way up: 0.375 * 1 + 0.75 * 2 - 0.125 * 4.
    return low * (2 * y - 1) * (y - 1) - middle * 4 * y * (y - 1) + high * y * (2 * y - 1);
}

glm::vec3 FreeLookCamera::Offset() const {
    const float angle = glm::radians(heading_), radius = AtHeight(&Rig::radius);
    return {-std::sin(angle) * radius, AtHeight(&Rig::height), -std::cos(angle) * radius};
}

void FreeLookCamera::OnPlaced(glm::vec3 position) {
    if (!follow) return;
    const glm::vec3 way = position - follow->transform.Position();
    const float ground = std::hypot(way.x, way.z);
    // Straight above or below the target, no heading can be derived, so the old place is kept.
    if (ground < 1e-3f) return;
    heading_ = glm::degrees(std::atan2(-way.x, -way.z));
    constexpr int steps = 40;
    float nearest = std::numeric_limits<float>::max();
    for (int step = 0; step <= steps; ++step) {
        // AtHeight reads `vertical_`, so each candidate is written there, and the best one is kept
        // in `yAxis.value` until the loop ends.
        vertical_ = float(step) / steps;
        const float steepness = std::atan2(AtHeight(&Rig::height), AtHeight(&Rig::radius));
        const float off = std::abs(steepness - std::atan2(way.y, ground));
        if (off >= nearest) continue;
        nearest = off;
        yAxis.value = vertical_;
    }
    vertical_ = yAxis.value;
    // Otherwise the next Compose would report this jump as a turn around the target.
    offsetBefore_ = Offset();
}

std::vector<CameraModifier*> FreeLookCamera::AllModifiers() const {
    std::vector<CameraModifier*> modifiers = ModifiersOf(object());
    for (const Rig& rig : rigs)
        if (rig.object) std::ranges::copy(ModifiersOf(*rig.object), std::back_inserter(modifiers));
    return modifiers;
}

glm::vec3 FreeLookCamera::FollowTarget(float seconds) {
    const glm::vec3 goal = follow->transform.Position();
    const float level = AtHeight(&Rig::zDamping);
    return point_.Follow(goal, {level, AtHeight(&Rig::yDamping), level}, seconds);
}

glm::quat FreeLookCamera::Aim(const CameraState& state, float seconds) {
    glm::quat seen[3];
    for (size_t index = 0; index < rigs.size(); ++index) {
        // Each rig starts from its own copy, and only the rotation is kept from it. A rig without
        // an object contributes the rotation that came in.
        CameraState aimed = state;
        if (rigs[index].object) RunModifiers(*rigs[index].object, aimed, seconds);
        seen[index] = aimed.rotation;
    }
    return vertical_ > 0.5f ? glm::slerp(seen[1], seen[0], vertical_ * 2 - 1)
                            : glm::slerp(seen[2], seen[1], vertical_ * 2);
}

void FreeLookCamera::Compose(CameraState& state, float seconds) {
    if (!follow) return;
    // Negative seconds mean "without damping" and must not run the axes backwards.
    const float step = std::max(seconds, 0.0f);
    xAxis.Step(step);
    heading_ = std::remainder(heading_ + std::exchange(xAxis.value, 0.0f), 360.0f);
    const float before = std::clamp(yAxis.value, 0.0f, 1.0f);
    yAxis.Step(step);
    yAxis.value = std::clamp(yAxis.value, 0.0f, 1.0f);
    // The stick moves the camera at once. When other code has changed the value, the camera follows slowly.
    constexpr float soft = 0.3f, fastest = 0.6f;
    vertical_ = std::clamp(vertical_ + yAxis.value - before, 0.0f, 1.0f);
    const float rest = Damp(yAxis.value - vertical_, soft, seconds);
    // Negative seconds would reverse the bounds of the clamp, so the rest is then taken whole.
    vertical_ += seconds < 0 ? rest : std::clamp(rest, -fastest * seconds, fastest * seconds);

    const glm::vec3 offset = Offset();
    if (seconds >= 0 && offsetBefore_ != glm::vec3(0))
        state.orbitRotation = glm::rotation(glm::normalize(offsetBefore_), glm::normalize(offset));
    offsetBefore_ = offset;
    state.position = FollowTarget(seconds) + offset;
    state.rotation = Aim(state, seconds);
    RunModifiers(object(), state, seconds);
}

}
