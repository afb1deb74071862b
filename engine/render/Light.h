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
    // Of the light that may cast shadows, whether it does.
    bool castsShadow = true;

    static const std::vector<Light*>& All();

protected:
    void OnEnable() override;
    void OnDisable() override;
};

// What all cameras share.
struct RenderSettings {
    // Casts the shadows, and puts out the other lights without a range that could, if they reach no more
    // layers. When empty, the one of these that reaches most casts them.
    Ref<Light> sun;
    // Light from above and from below.
    Color sky = {0.50f, 0.56f, 0.68f, 1};
    Color ground = {0.34f, 0.30f, 0.30f, 1};
    // From the viewer, on what bones move: nobody is lost in the dark.
    Color figures = {0, 0, 0, 1};
    // Covers everything from the distance `fogEnd`; none when that is 0.
    Color fog = {0.62f, 0.70f, 0.82f, 1};
    float fogStart = 0;
    float fogEnd = 0;
    // Pixels drawn for each pixel of the picture, along one side. May change between a camera's callbacks.
    float scale = 1;
    // Smooths edges: 1, 2 or 4.
    int samples = 4;

    static RenderSettings& Get();
};

}
