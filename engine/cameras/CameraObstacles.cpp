#include "engine/cameras/CameraObstacles.h"

#include "engine/cameras/CameraMath.h"
#include "engine/physics/Physics.h"

namespace engine {

float CameraObstacles::FreeDistance(glm::vec3 from, const CameraState& state, uint32_t mask,
                                    float least) const {
    const float whole = glm::length(state.position - from);
    float free = whole;
    // Cast rays to the camera and to four points around the camera, so that no wall cuts into the picture.
    for (glm::vec2 corner : {glm::vec2(0, 0), {-1, -1}, {-1, 1}, {1, -1}, {1, 1}}) {
        const glm::vec3 way = state.position + state.rotation * glm::vec3(corner * radius, 0) - from;
        const float length = glm::length(way);
        const auto wall = Physics::RayCast(from, way, {.length = length + radius, .layers = mask});
        if (wall) free = std::min(free, std::max(least, wall->distance - radius) * whole / length);
    }
    return free;
}

void CameraObstacles::Apply(CameraState& state, float seconds) {
    const auto& follow = Camera().follow;
    if (!follow || !Enabled()) return;
    const glm::vec3 from = follow->transform.Position(), way = state.position - from;
    const float whole = glm::length(way);
    if (whole < radius) return;
    if (std::exchange(hasJumped_, false)) seconds = -1;
    // How far the camera must move to be in front of the solid walls, and in front of everything.
    const float least = 1 - FreeDistance(from, state, layers & ~fading, 0) / whole;
    const float needed = std::max(least, 1 - FreeDistance(from, state, layers & fading, nearest) / whole);
    wait_ = seconds < 0 ? 0 : wait_ - seconds;
    if (needed >= pullFraction_) {
        // Move in front of fading obstacles within 0.1 s, and in front of solid walls at once.
        const float approach = seconds < 0 ? 1 : seconds / 0.1f;
        pullFraction_ = std::clamp(pullFraction_ + approach, least, needed);
        wait_ = 0.25f;
    } else if (wait_ <= 0) {
        pullFraction_ -= Damp(pullFraction_ - needed, returnSeconds, seconds);
    }
    state.evasion = -way * pullFraction_;
}

}
