#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {
class MeshRenderer;
}

namespace solvane {

// Shows that a field ends here, while the player stands before it.
class FieldEdge final : public Behaviour {
public:
    // To both sides of its object.
    float reach = 0;
    // Goes along with the player.
    Ref<MeshRenderer> light;

protected:
    void OnFrame() override;
};

}
