#pragma once

#include "engine/core/Gradient.h"

namespace solvane {

struct ColorOverLifeTimeData {
    std::string memo;
    int style_type = 0;
    // One gradient for each of the effect's `color_over_life_time_particles`, in the same order.
    std::vector<Gradient> gradient;
    FIELDS(ColorOverLifeTimeData, memo, style_type, gradient)
};

struct ParticleColorOverLifeTimeData {
    std::vector<ColorOverLifeTimeData> data;
    FIELDS(ParticleColorOverLifeTimeData, data)
};

// Sets of colours for effects, by id. Each set has colours for the different style types of characters.
struct ParticleColorOverLifeTime {
    std::map<int, ParticleColorOverLifeTimeData> data;
    FIELDS(ParticleColorOverLifeTime, data)

    // Finds the colours with this id for the style type. If there are none for the style type, returns the
    // first ones with this id; null if the id isn't listed.
    const ColorOverLifeTimeData* GetData(int in_id, int in_style_type) const;
};

}
