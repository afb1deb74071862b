#pragma once

#include "engine/render/Light.h"

namespace solvane {

// Replaces the ambient light while this component is active.
class SurroundingLight final : public Behaviour {
public:
    // Ambient light from above and from below.
    Color sky = RenderSettings().sky, ground = RenderSettings().ground;
    // Additional light that shines only on characters, from the camera's direction.
    Color characterLight = RenderSettings().characterLight;

protected:
    void OnEnable() override { Swap(); }
    void OnDisable() override { Swap(); }

private:
    void Swap() {
        RenderSettings& settings = RenderSettings::Get();
        std::swap(sky, settings.sky);
        std::swap(ground, settings.ground);
        std::swap(characterLight, settings.characterLight);
    }
};

}
