#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// The eyes of somebody in a scene of the field, which can look aside.
class DemoCharacterEyesInfo final : public Behaviour {
public:
    // Set by the template.
    Ref<SceneObject> eyeL, eyeR;
    // How far they are from where they rest.
    glm::vec3 MoveVector = {0, 0, 0};

protected:
    void OnCreate() override;
    // After the motion, which also moves eyes.
    void OnLateFrame() override;

private:
    struct ObjectEye {
        Ref<SceneObject> EyeNode;
        glm::vec3 DefautlPos;
    };
    std::vector<ObjectEye> ObjectEyes;
};

}
