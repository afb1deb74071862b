#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Turns the head of somebody in a scene of the field towards something, as far as a neck allows, and gently
// back when there is nothing to look at any more.
class DemoLookatControl final : public Behaviour {
public:
    // Set by the template.
    Ref<SceneObject> headParts;
    Ref<SceneObject> lookatTarget;
    // Of the way there from where the head was.
    float Time = 1;

    // From now on that is how it is turned now.
    void InitializeAngle() { StartAngle = shown; }

protected:
    // After the motion, whose turn of the head it replaces.
    void OnLateFrame() override;

private:
    // In degrees: to the left, and down.
    float Calculation_HeadHorizonRot(glm::vec3 target) const;
    float Calculation_HeadVerticalRot(glm::vec3 target) const;
    glm::quat HeadLookAt() const;

    glm::quat StartAngle = {1, 0, 0, 0}, shown = {1, 0, 0, 0};
    // Seconds since it looked at something.
    float idle = 1;
};

}
