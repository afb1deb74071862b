#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The route of an enemy on patrol: offsets from its spawn point, and the seconds that the enemy rests at each
// of them.
struct EnemyRouteData {
    int route_id = 0;
    float wait_time = 2;
    std::vector<glm::vec3> route_list;
    FIELDS(EnemyRouteData, route_id, wait_time, route_list)
};

struct EnemyRoute {
    std::vector<EnemyRouteData> data;
    FIELDS(EnemyRoute, data)
};

}
