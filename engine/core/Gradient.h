#pragma once

#include "engine/core/Color.h"

namespace engine {

// Colours and opacities along a way from 0 to 1, each level before its first key and after its last.
struct Gradient {
    struct ColorKey {
        glm::vec3 color = {1, 1, 1};
        float time = 0;
    };
    struct AlphaKey {
        float alpha = 1;
        float time = 0;
    };
    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;

    // White where there are no keys.
    Color At(float time) const;
    static Gradient Between(Color from, Color to);
};

}
