/*
 * Plain records that describe a scene's spawns. The same `generate_id` may appear in several
 * entries: ObjectGenerator::GetDrop collects all drops that match an id, in the order of the list.
 */
#pragma once

#include "game/world/FieldObject.h"

namespace solvane {

struct GenerateParameter {
    int generate_id = 0;
    FieldObjectType object_type{};
    int object_id = 0;
    int dynamic_id = 0;
    FIELDS(GenerateParameter, generate_id, object_type, object_id, dynamic_id)
};

struct DropParameter {
    int generate_id = 0;
    int item_id = 0;
    int item_type = 0;
    int count = 0;
    FIELDS(DropParameter, generate_id, item_id, item_type, count)
};

// What a scene spawns: objects (`parameters`) and dropped items (`drops`).
struct GenerateParameters {
    std::vector<GenerateParameter> parameters;
    std::vector<DropParameter> drops;
    FIELDS(GenerateParameters, parameters, drops)
};

}
