#pragma once

#include "engine/core/Color.h"
#include "engine/core/Reflection.h"

namespace solvane {

// Base of the records in a story's block. Each record describes something that happens once, at a time after
// the block has begun. StoryParts carry the records out.
struct BlockInfo {
    // In seconds. Below 0 counts as 0.
    float delayTime = 0;
    FIELDS(BlockInfo, delayTime)
};

// A colour in a block's file, with values from 0 to 1.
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
