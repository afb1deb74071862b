#pragma once

#include "engine/core/Color.h"
#include "engine/render/Picture.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// Shows the solids of the layers in its mask, from its object forwards.
class Camera final : public Behaviour {
public:
    // An overlay draws over the base camera whose stack names it.
    enum class RenderType : uint8_t { Base, Overlay };

    RenderType renderType = RenderType::Base;
    std::vector<Ref<Camera>> stack;
    // Base cameras draw in this order.
    int depth = 0;
    float fieldOfView = 60;
    float nearest = 0.1f;
    float farthest = 1000;
    uint32_t layers = 0xffffffff;
    Color background = {0, 0, 0, 1};
    // Drawn into instead of the screen.
    std::shared_ptr<Picture> target;
};

}
