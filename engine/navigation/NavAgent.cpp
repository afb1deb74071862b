#include "engine/navigation/NavAgent.h"

namespace engine {

bool NavAgent::Warp(glm::vec3 position) {
    transform().SetPosition(position);
    return true;
}

}
