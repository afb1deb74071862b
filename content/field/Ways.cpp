/*
 * Turns a list of ways out of a field into trigger boxes that lead to other fields. For each way,
 * `Ahead` gives the points to walk to before and after the change, and `StartOf` finds where one
 * arrives.
 */
#include "content/field/Ways.h"

#include "engine/physics/Physics.h"
#include "game/field/scene/MapJumpObjects.h"

namespace solvane::parts {

// Of the field with that number in FieldMaster.csv.
static Spot StartOf(int field, int start) {
    // In the order of the field numbers, which begin at 1; `start` counts from 0. A new field
    // needs its entry here.
    const std::span<const Spot> starts[] = {places::town::starts, places::harbour::starts,
                                            places::school::starts};
    return starts[field - 1][size_t(start)];
}

// That far into the way one looks.
static glm::vec3 Ahead(Spot spot, float metres) {
    const glm::vec3 way = FromDegrees({0, spot.direction, 0}) * glm::vec3(0, 0, 1);
    return glm::vec3(spot.place.x, 0, spot.place.y) + way * metres;
}

void Ways(SceneObject& root, std::span<const places::Way> ways) {
    for (const places::Way& way : ways) {
        SceneObject& exit = root.AddChild(fmt::format("ToField{}", way.field));
        exit.transform.SetPosition(Ahead(way.spot, 0));
        exit.transform.SetRotation(FromDegrees({0, way.spot.direction, 0}));
        auto& volume = exit.Add<BoxCollider>();
        volume.trigger = true;
        // Wide across the way and shallow along it. The goal 4 ahead lies beyond the box.
        volume.size = {7, 3, 2};
        volume.center = {0, 1.5f, 0};
        auto& jump = exit.Add<MapJumpEventObject>();
        jump.next_field_id = way.field;
        jump.next_start_index = way.start;
        jump.map_out_goal_pos = Ahead(way.spot, 4);
        jump.map_in_parameter = {true, Ahead(StartOf(way.field, way.start), 2.5f)};
    }
}

}
