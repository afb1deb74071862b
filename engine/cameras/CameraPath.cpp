/*
 * Evaluates a curve that passes through all its points, and moves a camera along it. Each frame
 * PathBody searches for the place nearest to the target, goes back by `behind`, and lets a
 * DampedPoint follow the result.
 */
#include "engine/cameras/CameraPath.h"

namespace engine {

glm::vec3 CameraPath::At(float place) const {
    if (points.empty()) return transform().Position();
    const int last = int(points.size()) - 1;
    // The last point is reached as the end of the last segment: with 4 points, place 3 gives index
    // 2 and t 1. Places outside the path end at its first or last point.
    const int index = std::clamp(int(place), 0, std::max(last - 1, 0));
    const auto point = [&](int at) { return points[size_t(std::clamp(at, 0, last))]; };
    const glm::vec3 a = point(index - 1), b = point(index), c = point(index + 1), d = point(index + 2);
    const float t = std::clamp(place - float(index), 0.0f, 1.0f);
    return transform().ToWorld(
        b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a))));
}

float CameraPath::Nearest(glm::vec3 point) const {
    constexpr int steps = 16;
    float nearest = 0, shortest = std::numeric_limits<float>::max();
    // Tries 16 places per segment, so the result is a multiple of 1/16. With no points the loop
    // doesn't run and 0 is returned.
    for (int step = 0; step <= steps * (int(points.size()) - 1); ++step) {
        const float place = float(step) / steps, distance = glm::distance(At(place), point);
        if (distance >= shortest) continue;
        shortest = distance;
        nearest = place;
    }
    return nearest;
}

void PathBody::Apply(CameraState& state, float seconds) {
    const auto& follow = Camera().follow;
    if (!path || !follow) return;
    const glm::vec3 goal = path->At(path->Nearest(follow->transform.Position()) - behind);
    state.position = place_.Follow(goal, glm::vec3(damping), seconds);
}

}
