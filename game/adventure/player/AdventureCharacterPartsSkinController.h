#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Attaches the separate parts of a character in a story, such as hair and clothes, to the bones of the
// character's skeleton. Belongs on the skeleton's object.
class AdventureCharacterPartsSkinController : public Behaviour {
public:
    // Set by the object's template in content/; each may be missing.
    Ref<SceneObject> mdl_hair, mdl_face, mdl_top, mdl_bottom, mdl_accessories1, mdl_accessories2;

    // Resets the rotation of the model's twist bones.
    static void StraightenTwists(SceneObject& model);

protected:
    // GetBone attaches the parts to the skeleton. This must happen before the character is first drawn.
    void OnCreate() override { GetBone(); }

private:
    void GetBone() const;
};

}
