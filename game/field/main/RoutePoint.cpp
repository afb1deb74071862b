/*
 * Steps a walker along a route: MoveToNextPoint heads for the point after the current index, and
 * UpdateCurrentIndex raises that index by at most one per call.
 */
#include "game/field/main/RoutePoint.h"

namespace solvane {

int RoutePoint::GetNearIndex(glm::vec3 in_object) const {
    if (route_point_list.empty()) return std::numeric_limits<int>::max();
    const auto nearest = std::ranges::min_element(
        route_point_list, {}, [&](glm::vec3 point) { return glm::distance(point, in_object); });
    return int(nearest - route_point_list.begin());
}

int RoutePoint::UpdateCurrentIndex(int in_current_index, glm::vec3 in_current_position) const {
    if (CheckTerminalPoint(in_current_index)) return in_current_index;
    const int next = in_current_index + 1;
    return glm::distance(in_current_position, GetPosition(next)) < point_radius ? next : in_current_index;
}

glm::vec3 RoutePoint::MoveToNextPoint(int in_current_index, glm::vec3 in_current_position,
                                      float in_speed) const {
    const glm::vec3 target = GetPosition(in_current_index + (CheckTerminalPoint(in_current_index) ? 0 : 1));
    const float left = glm::distance(in_current_position, target);
    // Prevents overshooting and, for speeds of 0 or more, a division by a zero distance. With 5 m
    // left and speed 2, the line below covers 2/5 of the way.
    if (left <= in_speed) return target;
    return in_current_position + (target - in_current_position) * (in_speed / left);
}

}
