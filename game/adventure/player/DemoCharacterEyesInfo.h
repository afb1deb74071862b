#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Moves the eyes of somebody in a cut scene of the field, whose sequence says where they are.
class DemoCharacterEyesInfo final : public Behaviour {
public:
    struct ObjectEye {
        Ref<SceneObject> EyeNode;
        // Where it is without the sequence, and with it.
        glm::vec3 DefautlPos, MoveVector;
    };
    // Set by the template.
    Ref<SceneObject> eyeL, eyeR;
    // The left one first; none when one is missing.
    std::vector<ObjectEye> ObjectEyes;

    // They stay where they are now.
    void UpdateData();

protected:
    void OnCreate() override { UpdateData(); }
    void OnLateFrame() override;
};

}
