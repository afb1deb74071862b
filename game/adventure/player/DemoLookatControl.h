#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Turns the head of a character in a cut scene of the field towards a target, as far as a neck allows, and
// gently back when there is no target any more.
class DemoLookatControl final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<SceneObject> headParts;
    Ref<SceneObject> lookatTarget;
    // How far the head has turned from its starting angle to the target, from 0 to 1.
    float Time = 1;

    // Lets the head's next turn begin at the head's present angle.
    void InitializeAngle() { StartAngle = shown_rotation; }

protected:
    // Runs after the character's motion, as it replaces the motion's rotation of the head.
    void OnLateFrame() override;

private:
    // In degrees, positive to the left and down.
    float Calculation_HeadHorizonRot(glm::vec3 target) const;
    float Calculation_HeadVerticalRot(glm::vec3 target) const;
    glm::quat HeadLookAt() const;

    glm::quat StartAngle = {1, 0, 0, 0}, shown_rotation = {1, 0, 0, 0};
    // For how many seconds there has been no `lookatTarget`.
    float idle_seconds = 1;
};

}
