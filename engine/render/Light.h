#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// Shines on the solids of the layers in its mask: along its object's forward direction, or around it up to a
// range.
class Light final : public Behaviour {
public:
    Color color = {1, 1, 1, 1};
    float intensity = 1;
    // 0 for light from everywhere in one direction, as the sun's.
    float range = 0;
    uint32_t layers = 0xffffffff;
};

}
