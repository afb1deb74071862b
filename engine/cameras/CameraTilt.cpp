/*
 * Limits the pitch that earlier steps gave the camera.
 */
#include "engine/cameras/CameraTilt.h"

#include "engine/cameras/CameraMath.h"

namespace engine {

void CameraTilt::Apply(CameraState& state, float seconds) {
    const glm::vec3 looks = state.rotation * glm::vec3(0, 0, 1);
    const float tilt = glm::degrees(std::atan2(looks.y, std::hypot(looks.x, looks.z)));
    const float off = tilt - std::clamp(tilt, -down, up);
    // With `up` 30, a tilt of 50 leaves 20, and Turned takes positive pitch as downwards.
    if (off != 0) state.rotation = Turned(state.rotation, {off, 0});
}

}
