#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// On a character of a story whose parts were made one by one: hangs all of them on his own skeleton.
class AdventureCharacterPartsSkinController final : public Behaviour {
public:
    // Set by the template; there may be fewer.
    Ref<SceneObject> mdl_hair, mdl_face, mdl_top, mdl_bottom, mdl_accessories1, mdl_accessories2;

    // Again after parts were exchanged.
    void GetBone();
    // Joints that only help to twist a limb begin without a turn.
    static void StraightenTwists(SceneObject& model);

protected:
    void OnStart() override { GetBone(); }
};

}
