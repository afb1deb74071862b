/*
 * Adds up sine waves into the offset and the turn of a shake at a given time, without keeping any
 * state between calls.
 */
#include "engine/cameras/CameraShake.h"

namespace engine {

glm::vec3 CameraShake::Swing(const std::vector<CameraNoise::Wave>& waves, float time) const {
    const float fading = time - sustain;
    // With `sustain` 0.2 and `decay` 0.4, time 0.4 gives half the strength. Until `sustain` has
    // passed there is no division, so `decay` may be 0.
    const float strength = amplitude * (fading > 0 ? std::max(0.0f, 1 - fading / decay) : 1);
    glm::vec3 moved = {0, 0, 0};
    for (const CameraNoise::Wave& wave : waves) {
        const float angle = (start + time) * wave.frequency * frequency * 2 * glm::pi<float>();
        moved += glm::vec3(std::sin(angle), std::sin(angle * 1.3f + 1), std::sin(angle * 0.7f + 2)) *
                 wave.amplitude;
    }
    return moved * strength;
}

glm::vec3 CameraShake::Position(float time) const {
    return noise ? Swing(noise->position, time) * velocity : glm::vec3(0);
}

glm::vec3 CameraShake::Rotation(float time) const {
    // Only the length of `velocity` counts here, whereas Position scales each axis by its own
    // component.
    return noise ? Swing(noise->rotation, time) * glm::length(velocity) : glm::vec3(0);
}

}
