#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Somebody in a scene of the field, who is put together from a skeleton and what he wears. All of that
// follows the skeleton's bones; it belongs on the skeleton's object.
class DemoCharacterPartsSkinController final : public Behaviour {
public:
    // Set by the template; each may be missing.
    Ref<SceneObject> mdl_hair, mdl_face, mdl_top, mdl_bottom, mdl_accessories1, mdl_accessories2;

protected:
    // Before he is first seen.
    void OnCreate() override { GetBone(); }

private:
    void GetBone() const;
};

}
