#pragma once

#include "engine/core/Color.h"
#include "engine/core/Fields.h"

namespace solvane {

// What a block has happen once, so many seconds after it began. Blocks list their records by kind; the parts
// of the story's player carry them out.
struct BlockInfo {
    // Below 0 is at once.
    float delayTime = 0;
    FIELDS(BlockInfo, delayTime)
};

// As authored: four values from 0 to 1.
struct BlockColor {
    float r = 0, g = 0, b = 0, a = 0;
    operator Color() const { return {r, g, b, a}; }
    FIELDS(BlockColor, r, g, b, a)
};

// In metres and degrees.
struct TransformParam {
    glm::vec3 pos = {0, 0, 0}, angle = {0, 0, 0};
    FIELDS(TransformParam, pos, angle)
};

}
