#pragma once

#include "engine/core/Color.h"
#include "engine/core/Reflection.h"

namespace engine {

// Colours and opacities for times from 0 to 1, constant before the first key and after the last.
struct Gradient {
    struct ColorKey {
        glm::vec3 color = {1, 1, 1};
        float time = 0;
        FIELDS(ColorKey, color, time)
    };
    struct AlphaKey {
        float alpha = 1;
        float time = 0;
        FIELDS(AlphaKey, alpha, time)
    };
    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;
    FIELDS(Gradient, colors, alphas)

    // White if the gradient has no keys.
    Color At(float time) const;
    static Gradient Between(Color from, Color to);
};

}
