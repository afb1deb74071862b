#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Moves the eyes of a character in a cut scene of the field. The scene's sequence sets their positions.
class DemoCharacterEyesInfo final : public Behaviour {
public:
    struct ObjectEye {
        Ref<SceneObject> EyeNode;
        // The eye's usual position, and the one that the sequence sets.
        glm::vec3 DefautlPos, MoveVector;
    };
    // Set by the object's template in content/.
    Ref<SceneObject> eyeL, eyeR;
    // The left eye first. Empty if an eye is missing.
    std::vector<ObjectEye> ObjectEyes;

    // Takes the present positions of the eyes as their usual ones.
    void UpdateData();

protected:
    void OnCreate() override { UpdateData(); }
    void OnLateFrame() override;
};

}
