#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// Lights the 3D objects whose layers are in `layers`. A directional light shines in its object's forward
// direction, any other light in all directions, up to its `range`.
class Light final : public Behaviour {
public:
    Color color = {1, 1, 1, 1};
    float intensity = 1;
    // 0 for a directional light such as the sun.
    float range = 0;
    uint32_t layers = 0xffffffff;
    // Whether this light may cast shadows. Of all lights, only one directional light does: see
    // RenderSettings::sun.
    bool castsShadow = true;

    static const std::vector<Light*>& All();

protected:
    void OnEnable() override;
    void OnDisable() override;
};

// Light, fog and resolution for all cameras.
struct RenderSettings {
    // The directional light that casts the shadows. While the sun is active, other directional lights with
    // `castsShadow` give no light, except lights for layers that the sun doesn't reach. Without an active
    // sun, the directional light with the most layers casts the shadows.
    Ref<Light> sun;
    // Ambient light from above and from below.
    Color sky = {0.50f, 0.56f, 0.68f, 1};
    Color ground = {0.34f, 0.30f, 0.30f, 1};
    // Additional light from the camera on meshes with bones, so that characters are visible in the dark.
    Color characterLight = {0, 0, 0, 1};
    // The fog's colour. The fog begins at `fogStart` and hides everything from `fogEnd` on. If `fogEnd` is 0,
    // there is no fog.
    Color fog = {0.62f, 0.70f, 0.82f, 1};
    float fogStart = 0;
    float fogEnd = 0;
    // The resolution in which cameras draw, relative to the picture's width and height. To change `scale` for
    // a single camera, set it in Camera::BeforeRender, and restore it in Camera::AfterRender.
    float scale = 1;
    // The samples per pixel for anti-aliasing (MSAA): 1 (off), 2 or 4.
    int samples = 4;

    static RenderSettings& Get();
};

}
