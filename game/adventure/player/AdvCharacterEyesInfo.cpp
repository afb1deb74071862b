/*
 * Calculates how the eyes turn towards a target, and holds them at chosen angles or positions.
 * `Turn`, `Place` and `Shift` only store values; `OnLateFrame` writes them to the eyes every frame
 * until `Release` clears them. The calculations need both eyes to exist, so check `HasEyes` first.
 */
#include "game/adventure/player/AdvCharacterEyesInfo.h"

namespace solvane {

Ref<SceneObject> AdvCharacterEyesInfo::Eye(size_t index) const {
    return object().Find(index == 0 ? "jnt_eye_l" : "jnt_eye_r");
}

AdvCharacterEyesInfo::Angles AdvCharacterEyesInfo::CurrentAngles() const {
    if (fixed_angles) return *fixed_angles;
    return {Eye(0)->transform.LocalRotation(), Eye(1)->transform.LocalRotation()};
}

// Angles

static float Wrapped(float degrees) { return std::remainder(degrees, 360.0f); }

// Upwards is negative, as in the limits. The height is compared with the larger horizontal
// component, not the horizontal distance: (1, 1, 1) gives -45 degrees, not about -35.
static float Calculation_VerticalRot(glm::vec3 way) {
    return -glm::degrees(std::atan2(way.y, std::max(std::abs(way.x), std::abs(way.z))));
}

glm::quat AdvCharacterEyesInfo::Limited(glm::vec3 degrees) const {
    // Wrapping comes before clamping: 350 degrees counts as -10 and stays within the limits,
    // instead of being cut to 40. `z` isn't limited.
    return FromDegrees({std::clamp(Wrapped(degrees.x), UpSideLimit, UnderSideLimit),
                        std::clamp(Wrapped(degrees.y), InSideLimit, OutSideLimit), degrees.z});
}

AdvCharacterEyesInfo::Angles AdvCharacterEyesInfo::StartAngle(glm::vec3 target) const {
    // Small turns of an eye are hardly visible, so exaggerate them.
    constexpr float as_seen = 5;
    const float base = Heading(target - object().transform.Position());
    Angles angles;
    for (const size_t index : {0, 1}) {
        const glm::vec3 way = target - Eye(index)->transform.Position();
        // Wrapping keeps the difference small across the 360 degree boundary: headings of 1 and
        // 359 differ by 2 degrees, which become 10.
        const float side = Wrapped(Heading(way) - base) * as_seen;
        // Outwards is the opposite direction for the left eye, so its limits are mirrored.
        const float limited = index == 0 ? std::clamp(side, -OutSideLimit, -InSideLimit)
                                         : std::clamp(side, InSideLimit, OutSideLimit);
        const float up = std::clamp(Calculation_VerticalRot(way), UpSideLimit, UnderSideLimit);
        angles[index] = FromDegrees({up, limited, 0});
    }
    return angles;
}

AdvCharacterEyesInfo::Angles AdvCharacterEyesInfo::LookAtExpansion(glm::vec3 target) const {
    Angles angles;
    for (const size_t index : {0, 1}) {
        const auto eye = Eye(index);
        // The direction relative to the head.
        const glm::vec3 way =
            glm::inverse(eye->Parent()->transform.Rotation()) * (target - eye->transform.Position());
        angles[index] = Limited({Calculation_VerticalRot(way), Heading(way), 0});
    }
    return angles;
}

// Moving the eyes

const AdvCharacterEyesInfo::Positions& AdvCharacterEyesInfo::Home() {
    // Recorded only once, before the eyes are first moved; later the local positions may already
    // be changed ones.
    if (!home) home = {Eye(0)->transform.LocalPosition(), Eye(1)->transform.LocalPosition()};
    return *home;
}

void AdvCharacterEyesInfo::Place(const Positions& positions) {
    // Called for its side effect: it records the original positions before `OnLateFrame`
    // overwrites them.
    Home();
    fixed_positions = positions;
}

// Counts from the original positions, so repeated calls don't add up.
void AdvCharacterEyesInfo::Shift(glm::vec3 way) { fixed_positions = {Home()[0] + way, Home()[1] + way}; }

void AdvCharacterEyesInfo::OnLateFrame() {
    if ((!fixed_angles && !fixed_positions) || !HasEyes()) return;
    for (const size_t index : {0, 1}) {
        Transform& eye = Eye(index)->transform;
        if (fixed_angles) eye.SetLocalRotation((*fixed_angles)[index]);
        if (fixed_positions) eye.SetLocalPosition((*fixed_positions)[index]);
    }
}

void AdvCharacterEyesInfo::Release() {
    // Restores only the positions; the rotations stay as they are until something else sets them.
    // A second call changes nothing, because `fixed_positions` is empty by then.
    if (fixed_positions && HasEyes())
        for (const size_t index : {0, 1})
            Eye(index)->transform.SetLocalPosition(Home()[index]);
    fixed_angles.reset();
    fixed_positions.reset();
}

}
