#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// The waves of a camera shake. Every axis uses all waves, but varies their frequency and phase, so that the
// axes don't move in step. Amplitudes are in metres for `position`, and in degrees for `rotation`.
struct CameraNoise {
    struct Wave {
        float amplitude = 0, frequency = 1;
        FIELDS(Wave, amplitude, frequency)
    };
    std::vector<Wave> position, rotation;
    FIELDS(CameraNoise, position, rotation)
};

// A single camera shake, for example when a blow lands.
struct CameraShake {
    std::shared_ptr<const CameraNoise> noise;
    float amplitude = 1, frequency = 1;
    // The shake reads the waves of `noise` from this point on, in seconds. Shakes with different values move
    // the camera differently.
    float start = 0;
    // The seconds at full strength, and the seconds of fading out afterwards.
    float sustain = 0, decay = 0;
    glm::vec3 velocity = {1, 1, 0};

    bool IsOver(float time) const { return time >= sustain + decay; }
    glm::vec3 Position(float time) const;
    glm::vec3 Rotation(float time) const;

private:
    glm::vec3 Swing(const std::vector<CameraNoise::Wave>& waves, float time) const;
};

}
