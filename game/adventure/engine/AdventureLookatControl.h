#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Turns a character's neck and head to the angles that a sequence sets, in place of those of the character's
// motion. While this component is disabled, the motion moves neck and head again.
class AdventureLookatControl final : public Behaviour {
public:
    // In degrees. For all head angles in stories, x turns to the left, z nods down and y tilts towards the
    // left shoulder.
    struct Angle {
        glm::vec3 neck = {0, 0, 0}, head = {0, 0, 0};
    };

    glm::vec3 HeadAngle = {0, 0, 0}, NeckAngle = {0, 0, 0};
    // The joints of head and neck. A joint that the object's template doesn't set is found by its name.
    Ref<SceneObject> headParts, neckParts;

    // The angles of neck and head when `ApplyNowAngle` was last called.
    const Angle& Origin() const { return origin; }
    void ApplyNowAngle();
    // The angle of the chest joint, which is the parent of the neck joint.
    glm::vec3 ChestAngle() const;
    // Null before the character's model is loaded.
    SceneObject* Neck();

protected:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    void FindParts();
    Angle origin;
};

}
