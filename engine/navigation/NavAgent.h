#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Finds the way of its object over the navigation mesh. Without a way to go it stays with its object, whoever
// moves that.
class NavAgent final : public Behaviour {
public:
    // Whether it moves its object along the way.
    bool updatePosition = true;

    // Puts the object there at once.
    bool Warp(glm::vec3 position);
};

}
