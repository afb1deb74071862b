#include "game/adventure/engine/AdventureLookatControl.h"

namespace solvane {

// ToRotation converts a `HeadAngle` or `NeckAngle` into the rotation of the joint, which has other axes.
// ToAngle converts the rotation of a joint back into such an angle.
static glm::quat ToRotation(glm::vec3 angle) { return FromDegrees({angle.z, -angle.x, angle.y}); }
static glm::vec3 ToAngle(const SceneObject& part) {
    const glm::vec3 degrees = ToDegrees(part.transform.LocalRotation());
    return {-degrees.y, degrees.z, degrees.x};
}

void AdventureLookatControl::FindParts() {
    if (!headParts) headParts = object().Find("jnt_head");
    if (!neckParts) neckParts = object().Find("jnt_neck_01");
}

SceneObject* AdventureLookatControl::Neck() {
    FindParts();
    return neckParts.Get();
}

void AdventureLookatControl::OnEnable() {
    origin = {};
    HeadAngle = NeckAngle = {0, 0, 0};
    ApplyNowAngle();
}

void AdventureLookatControl::ApplyNowAngle() {
    FindParts();
    if (headParts) origin.head = ToAngle(*headParts);
    if (neckParts) origin.neck = ToAngle(*neckParts);
}

glm::vec3 AdventureLookatControl::ChestAngle() const {
    return neckParts ? ToAngle(*neckParts->Parent()) : glm::vec3(0);
}

void AdventureLookatControl::OnLateFrame() {
    FindParts();
    if (neckParts) neckParts->transform.SetLocalRotation(ToRotation(NeckAngle));
    if (headParts) headParts->transform.SetLocalRotation(ToRotation(HeadAngle));
}

}
