#pragma once

#include "engine/render/Light.h"

namespace solvane {

// The light from all sides while this is active.
class SurroundingLight final : public Behaviour {
public:
    // From above and from below.
    Color sky = RenderSettings().sky, ground = RenderSettings().ground;
    // From the viewer, on people.
    Color figures = RenderSettings().figures;

protected:
    void OnEnable() override { Swap(); }
    void OnDisable() override { Swap(); }

private:
    void Swap() {
        RenderSettings& settings = RenderSettings::Get();
        std::swap(sky, settings.sky);
        std::swap(ground, settings.ground);
        std::swap(figures, settings.figures);
    }
};

}
