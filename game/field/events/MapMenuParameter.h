#pragma once

#include "game/core/MenuManager.h"
#include "game/field/scene/Minimap.h"

// The parameters and the result of the map menu.
namespace solvane {

struct MapMenuMarkerData {
    glm::vec3 position = {0, 0, 0};
    Minimap::MarkerID marker_id{};
};

struct MapMenuInitParameter : MenuSceneInitParameter {
    int field_id = 0;
    std::vector<MapMenuMarkerData> marker_data_list;
};

struct MapMenuResultParameter : MenuSceneResultParameter {
    // 0 if the player has chosen no place to jump to.
    int map_jump_point_id = 0;
};

}
