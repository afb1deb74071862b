#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Moves a character's eyes to the positions in `ObjectEyes`, which the sequence of a cut scene changes.
class DemoCharacterEyesInfo final : public Behaviour {
public:
    struct ObjectEye {
        Ref<SceneObject> EyeNode;
        // `DefautlPos` is the eye's usual position. `MoveVector` is the position to which the sequence moves
        // the eye, not an offset.
        glm::vec3 DefautlPos, MoveVector;
    };
    // Set by the object's template in content/.
    Ref<SceneObject> eyeL, eyeR;
    // The left eye first. Empty if an eye is missing.
    std::vector<ObjectEye> ObjectEyes;

    // Stores the current positions of the eyes as their usual positions.
    void UpdateData();

protected:
    void OnCreate() override { UpdateData(); }
    void OnLateFrame() override;
};

}
