#pragma once

#include "engine/core/Fields.h"

namespace engine {

// How a camera trembles by itself: each axis swings in the same way, out of step with the others. Positions
// are in metres, rotations in degrees.
struct CameraNoise {
    struct Wave {
        float amplitude = 0, frequency = 1;
        FIELDS(Wave, amplitude, frequency)
    };
    std::vector<Wave> position, rotation;
    FIELDS(CameraNoise, position, rotation)
};

// One blow that goes through the picture.
struct CameraShake {
    std::shared_ptr<const CameraNoise> noise;
    float amplitude = 1, frequency = 1;
    // Where in its swing it begins.
    float start = 0;
    // In seconds; it fades out after it was held.
    float sustain = 0, decay = 0;
    glm::vec3 velocity = {1, 1, 0};

    bool IsOver(float time) const { return time >= sustain + decay; }
    glm::vec3 Position(float time) const;
    glm::vec3 Rotation(float time) const;

private:
    glm::vec3 Swing(const std::vector<CameraNoise::Wave>& waves, float time) const;
};

}
