/*
 * Turns the tables of exits and starting points into trigger volumes that lead from one field to
 * another. Exits goes through a field's table, and for each exit it looks up where the player
 * arrives and which fields lie behind it. The lookups for exits and starts are both indexed by the
 * field's id and must list the fields in the same order.
 */
#include "content/field/Exits.h"

#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/field/scene/FieldNavigation.h"
#include "game/field/scene/MapJumpObjects.h"

namespace solvane::parts {

static std::span<const places::Exit> ExitsOf(int field) {
    const std::span<const places::Exit> exits[] = {places::town::exits, places::harbour::exits,
                                                   places::school::exits};
    // Ids start at 1, so 1 is the town, 2 the harbour and 3 the school. Other ids, including the 0
    // of ExitToMap, must not get here.
    return exits[field - 1];
}

// Adds `field` to `known`, and all fields that can be reached from there without passing through a known
// field.
static void AddFieldsBehind(int field, std::vector<int>& known) {
    if (Contains(known, field)) return;
    // Entered before the recursion, since fields may lead back to each other and the search would
    // then never end.
    known.push_back(field);
    for (const places::Exit& exit : ExitsOf(field))
        AddFieldsBehind(exit.field, known);
}

static Spot StartOf(int field, int start) {
    const std::span<const Spot> starts[] = {places::town::starts, places::harbour::starts,
                                            places::school::starts};
    return starts[field - 1][size_t(start)];
}

// Returns the point that lies `metres` ahead of the spot, in its direction.
static glm::vec3 Ahead(Spot spot, float metres) {
    // Direction 0 points along +z and 90 along +x.
    const glm::vec3 way = FromDegrees({0, spot.direction, 0}) * glm::vec3(0, 0, 1);
    return glm::vec3(spot.place.x, 0, spot.place.y) + way * metres;
}

static MapJumpEventObject& AddExit(SceneObject& root, Spot spot, int field) {
    SceneObject& exit = root.AddChild(fmt::format("ToField{}", field));
    exit.transform.SetPosition(Ahead(spot, 0));
    exit.transform.SetRotation(FromDegrees({0, spot.direction, 0}));
    auto& volume = exit.Add<BoxCollider>();
    volume.trigger = true;
    volume.size = {7, 3, 2};
    volume.center = {0, 1.5f, 0};
    auto& jump = exit.Add<MapJumpEventObject>();
    jump.next_field_id = field;
    return jump;
}

void ExitToMap(SceneObject& root, Spot spot) { AddExit(root, spot, 0); }

void Exits(SceneObject& root, int field) {
    for (const places::Exit& exit : ExitsOf(field)) {
        auto& jump = AddExit(root, exit.spot, exit.field);
        jump.next_start_index = exit.start;
        jump.map_out_goal_pos = Ahead(exit.spot, 4);
        jump.map_in_parameter = {true, Ahead(StartOf(exit.field, exit.start), 2.5f)};
        // Starting with the field itself keeps the search from going back through it. If field 1
        // leads to 2, and 2 leads to 1 and 3, `known` becomes 1, 2, 3. The marker gets 2 and 3,
        // because the first entry is skipped below.
        std::vector<int> known = {field};
        AddFieldsBehind(exit.field, known);
        jump.object().Add<AddFieldNavigationMarker>().navigation_info = {{0, 2, 0},
                                                                         {known.begin() + 1, known.end()}};
    }
}

void BusStop(SceneObject& root, Spot sign, int field, int start) {
    SceneObject& stop = root.AddChild("BusStop");
    stop.transform.SetPosition(Ahead(sign, 0));
    auto& reach = stop.Add<SphereCollider>();
    reach.trigger = true;
    reach.radius = 2.2f;
    auto& jump = stop.Add<MapJumpPointObject>();
    jump.next_field_id = field;
    jump.next_start_index = start;
    jump.icon_addresable_name = "UI/Suggest/CheckPointIcon";
}

}
