#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Holds a character's neck and head as somebody says, whatever his motion does with them. Switched off, it
// lets go of them.
class AdventureLookatControl final : public Behaviour {
public:
    // In degrees, as all angles of heads in stories: x to the left, z downwards, and y to the shoulder.
    struct Angle {
        glm::vec3 neck = {0, 0, 0}, head = {0, 0, 0};
    };

    glm::vec3 HeadAngle = {0, 0, 0}, NeckAngle = {0, 0, 0};
    // Found by their names where the template doesn't set them.
    Ref<SceneObject> headParts, neckParts;

    // How his motion held them when somebody last asked to know.
    const Angle& Origin() const { return origin; }
    void ApplyNowAngle();
    // How the chest is turned that carries the neck.
    glm::vec3 ChestAngle() const;
    // None before his model is there.
    SceneObject* Neck();

protected:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    void FindParts();
    Angle origin;
};

}
