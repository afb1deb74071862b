#include "engine/cameras/CameraObstacles.h"

#include "engine/cameras/CameraMath.h"
#include "engine/physics/Physics.h"

namespace engine {

float CameraObstacles::FreeDistance(glm::vec3 from, const CameraState& state) const {
    const float whole = glm::length(state.position - from);
    float free = whole;
    // Cast rays to the camera and to four points around the camera, so that no wall cuts into the picture.
    for (glm::vec2 corner : {glm::vec2(0, 0), {-1, -1}, {-1, 1}, {1, -1}, {1, 1}}) {
        const glm::vec3 way = state.position + state.rotation * glm::vec3(corner * radius, 0) - from;
        const float length = glm::length(way);
        for (auto [mask, least] : {std::pair(layers & ~fading, 0.0f), {layers & fading, nearest}}) {
            const auto wall = Physics::RayCast(from, way, {.length = length + radius, .layers = mask});
            if (wall) free = std::min(free, std::max(least, wall->distance - radius) * whole / length);
        }
    }
    return free;
}

void CameraObstacles::Apply(CameraState& state, float seconds) {
    const auto& follow = Camera().follow;
    if (!follow || !Enabled()) return;
    const glm::vec3 from = follow->transform.Position(), way = state.position - from;
    const float whole = glm::length(way);
    if (whole < radius) return;
    const float needed = 1 - FreeDistance(from, state) / whole;
    wait_ = seconds < 0 ? 0 : wait_ - seconds;
    if (needed >= missing_) {
        missing_ = needed;
        wait_ = 0.25f;
    } else if (wait_ <= 0) {
        missing_ -= Damp(missing_ - needed, returnSeconds, seconds);
    }
    state.evasion = -way * missing_;
}

}
