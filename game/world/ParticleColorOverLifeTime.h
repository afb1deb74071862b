#pragma once

#include "engine/core/Gradient.h"

namespace solvane {

struct ColorOverLifeTimeData {
    std::string memo;
    int style_type = 0;
    // One for each particle system that takes colours, in their order.
    std::vector<Gradient> gradient;
    FIELDS(ColorOverLifeTimeData, memo, style_type, gradient)
};

struct ParticleColorOverLifeTimeData {
    std::vector<ColorOverLifeTimeData> data;
    FIELDS(ParticleColorOverLifeTimeData, data)
};

// The colours that an effect takes on for a character's style type.
struct ParticleColorOverLifeTime {
    std::map<int, ParticleColorOverLifeTimeData> data;
    FIELDS(ParticleColorOverLifeTime, data)

    // Those of the style type, else the first; none when there are none under the id.
    const ColorOverLifeTimeData* GetData(int in_id, int in_style_type) const;
};

}
