#pragma once

namespace solvane {

// A route through the field, along which people of the crowd walk from point to point.
struct RoutePoint {
    std::vector<glm::vec3> route_point_list;
    // A point counts as reached within this distance, in metres.
    float point_radius = 3;

    glm::vec3 GetPosition(int in_index) const { return route_point_list.at(size_t(in_index)); }
    bool CheckTerminalPoint(int in_index) const { return in_index + 1 == int(route_point_list.size()); }
    // Index of the nearest point. For an empty route, the largest int.
    int GetNearIndex(glm::vec3 in_object) const;
    int UpdateCurrentIndex(int in_current_index, glm::vec3 in_current_position) const;
    // Returns the position `in_speed` metres further along the route, but not beyond the next point.
    glm::vec3 MoveToNextPoint(int in_current_index, glm::vec3 in_current_position, float in_speed) const;
};

}
