#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Somebody in a story who is put together from a skeleton and what he wears. All of that follows the
// skeleton's bones; it belongs on the skeleton's object.
class AdventureCharacterPartsSkinController : public Behaviour {
public:
    // Set by the template; each may be missing.
    Ref<SceneObject> mdl_hair, mdl_face, mdl_top, mdl_bottom, mdl_accessories1, mdl_accessories2;

    // Joints that only help to twist a limb begin without a turn.
    static void StraightenTwists(SceneObject& model);

protected:
    // Before he is first seen.
    void OnCreate() override { GetBone(); }

private:
    void GetBone() const;
};

}
