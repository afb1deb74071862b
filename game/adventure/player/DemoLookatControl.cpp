/*
 * Gives the head either a blend from StartAngle to a limited look at the target or, without a
 * target, a return to the motion's own rotation. Both cases keep their result in shown_rotation,
 * from which InitializeAngle takes the start of the next turn.
 */
#include "game/adventure/player/DemoLookatControl.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

namespace solvane {

float DemoLookatControl::Calculation_HeadHorizonRot(glm::vec3 target) const {
    const glm::vec3 way = target - transform().Position();
    // The remainder lies between -180 and 180, so headings of 350 and 10 give -20 and not 340.
    return std::remainder(Heading(transform().Forward()) - Heading(way), 360.0f);
}

float DemoLookatControl::Calculation_HeadVerticalRot(glm::vec3 target) const {
    const glm::vec3 way = target - headParts->transform.Position();
    return -glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z)));
}

glm::quat DemoLookatControl::HeadLookAt() const {
    constexpr float to_side = 55, up_and_down = 50;
    const glm::vec3 target = lookatTarget->transform.Position();
    return FromDegrees({std::clamp(Calculation_HeadVerticalRot(target), -up_and_down, up_and_down),
                        -std::clamp(Calculation_HeadHorizonRot(target), -to_side, to_side), 0});
}

void DemoLookatControl::OnLateFrame() {
    if (!headParts) return;
    constexpr float back = 0.3f;
    const glm::quat moved = headParts->transform.LocalRotation();
    if (lookatTarget) {
        idle_seconds = 0;
        shown_rotation = glm::slerp(StartAngle, HeadLookAt(), std::clamp(Time, 0.0f, 1.0f));
    } else {
        idle_seconds += float(Time::Delta());
        // The factor reaches 1 after 0.3 seconds, and from then on the head follows the motion
        // exactly.
        shown_rotation = glm::slerp(shown_rotation, moved, std::min(idle_seconds / back, 1.0f));
    }
    headParts->transform.SetLocalRotation(shown_rotation);
}

}
