#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {
class MeshRenderer;
}

namespace solvane {

// Shines at the edge of a field while the player is near, to show that the field ends there.
class FieldEdge final : public Behaviour {
public:
    // How far the light can move to each side, in metres.
    float reach = 0;
    // Moves sideways with the player.
    Ref<MeshRenderer> light;

protected:
    void OnFrame() override;
};

}
