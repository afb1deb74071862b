/*
 * Builds large buildings and their parts: halls, schools with an entrance and a porch, roof
 * terraces and stairs. Each builder collects its shapes in a MeshData whose front faces +z, and
 * passes it to Stand together with the Spot. Colliders are added separately and are simpler than
 * the mesh. Where shapes and colliders are added side by side, the object starts with an empty
 * mesh, which is replaced at the end.
 */
#include "content/field/FieldForms.h"

#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {
namespace {

// Adds the classrooms' windows to one side of a school: bands of glass between pillars.
void AddClassrooms(MeshData& form, const glm::mat4& wall, float length, int storeys, Color color) {
    // `wall` puts x along the wall, y up and z outwards. A length of 19.5 gives int(4.64) = 4
    // rooms of 4.875 each. A wall shorter than 4.2 still gets one room, which keeps the division
    // below valid.
    const int rooms = std::max(1, int(length / 4.2f));
    const float room = length / float(rooms);
    // The bars end below the glass, and the pillars below the roof: at the same height they would flicker.
    constexpr float gap = 0.02f;
    const auto add = [&](glm::vec3 size, glm::vec3 place, Color painted) {
        form.Add(forms::Box(size).Painted(painted), glm::translate(wall, place));
    };
    for (int level = 0; level < storeys; ++level) {
        const float height = float(level) * storey_height + 2.1f;
        add({length, 1.7f, 0.12f}, {0, height, 0}, window_glass);
        add({length, 0.12f, 0.22f}, {0, height - 0.9f, 0}, window_frame);
        // Two bars per room, each a quarter of the room's width from a pillar, so that none of
        // them coincides with one.
        for (int i = 0; i < 2 * rooms; ++i)
            add({0.1f, 1.7f - gap, 0.2f}, {(float(i) + 0.5f) * room / 2 - length / 2, height, 0},
                window_frame);
    }
    const float top = float(storeys) * storey_height - gap;
    for (int i = 0; i <= rooms; ++i)
        add({0.5f, top, 0.5f}, {float(i) * room - length / 2, top / 2, 0}, color);
}

void AddClock(MeshData& form, glm::vec3 place) {
    // The quarter turn lays the upright cylinders along z. The pale face is deeper than the dark
    // rim and ends at 0.15, so the hands at 0.17 stay visible.
    const glm::mat4 face = glm::rotate(glm::translate(glm::mat4(1), place), glm::half_pi<float>(), {1, 0, 0});
    form.Add(forms::Cylinder(1.15f, 0.2f, 24).Painted(ParseColor("#3A4358")), face);
    form.Add(forms::Cylinder(1, 0.3f, 24).Painted(ParseColor("#FFFDF4")), face);
    // The hands show ten to two. Seen from the front of the clock, x points to the left.
    AddRod(form, place + glm::vec3(0, 0, 0.17f), place + glm::vec3(-0.5f, 0.3f, 0.17f), 0.1f,
           ParseColor("#2A3142"));
    AddRod(form, place + glm::vec3(0, 0, 0.17f), place + glm::vec3(0.7f, 0.45f, 0.17f), 0.07f,
           ParseColor("#2A3142"));
}

// Width and depth. Half of the depth is inside the building.
constexpr glm::vec2 entrance = {6, 1.6f};

// Adds a block that rises 0.9 above the walls. Its front lies at `front` + 0.8, half of the
// entrance's depth, so the glass and its frames are placed there.
void AddSchoolEntrance(MeshData& form, glm::vec3 size) {
    const float front = size.z / 2;
    AddBox(form, {entrance.x, size.y + 0.9f, entrance.y}, {0, 0, front}, ParseColor("#F7F1E4"));
    AddBox(form, {6.6f, 0.5f, 2.2f}, {0, size.y + 0.9f, front}, ParseColor("#4F6F8F"));
    AddClock(form, {0, size.y - 1.4f, front + 0.85f});
    // The bound leaves out the top storey, where the clock hangs: with three storeys, only the
    // middle one gets a window.
    for (float height = storey_height + 1; height + storey_height < size.y; height += storey_height)
        AddBox(form, {2.6f, 1.9f, 0.1f}, {0, height, front + 0.8f}, window_glass);
    AddBox(form, {4.4f, 2.5f, 0.1f}, {0, 0, front + 0.8f}, window_glass);
    for (float side : {-2.2f, -0.73f, 0.73f, 2.2f})
        AddBox(form, {0.12f, 2.48f, 0.16f}, {side, 0, front + 0.8f}, window_frame);
}

// A roof on two pillars in front of the entrance.
void Porch(Scene& field, Spot spot, float front) {
    constexpr glm::vec3 roof = {8, 0.35f, 3.4f}, pillar = {0.4f, 3.1f, 0.4f};
    const glm::vec3 over = {0, pillar.y, front + 1.6f};
    MeshData form;
    AddBox(form, roof, over, ParseColor("#4F6F8F"));
    for (float side : {-3.5f, 3.5f})
        AddBox(form, pillar, {side, 0, front + 3}, ParseColor("#F7F1E4"));
    // The porch uses the school's Spot but is an object of its own, so that the school doesn't
    // fade with it.
    SceneObject& porch = Stand(field, "Porch", spot, std::move(form));
    AddFadeTrigger(porch, roof, over);
    for (float side : {-3.5f, 3.5f})
        BlockPart(porch, pillar, {side, 0, front + 3});
}

}

// The doors are on the +z side. The obstacle is a plain box of `size`, so the parts that stick
// out, such as the roof's edges, don't block anyone.
void Hall(Scene& field, Spot spot, const HallLook& look) {
    const glm::vec3 size = look.size;
    const float front = size.z / 2;
    MeshData form;
    AddBox(form, size, {0, 0, 0}, look.wall);
    // A dark base around the hall. It sticks out less than the frames of the doors.
    AddBox(form, {size.x + 0.1f, 0.8f - plain_level, size.z + 0.1f}, {0, plain_level, 0},
           Shade(look.wall, 0.7f));
    if (look.hasRoundRoof) {
        // The last factor acts first: the cylinder is laid along z, then flattened, then raised to
        // the top of the walls. A hall 17 wide gets a radius of 8.9 and a roof 8.9 * 0.32 = 2.85
        // high.
        glm::mat4 lying = glm::scale(glm::translate(glm::mat4(1), {0, size.y, 0}), {1, 0.32f, 1});
        lying = glm::rotate(lying, glm::half_pi<float>(), {1, 0, 0});
        MeshData roof;
        roof.Add(forms::Cylinder(size.x / 2 + 0.4f, size.z + 0.8f, 28).Painted(look.roof), lying);
        // Keep only the upper half: the lower one would hang in front of the doors.
        for (glm::vec3& corner : roof.vertices)
            corner.y = std::max(corner.y, size.y);
        form.Add(roof);
    } else {
        form.Add(forms::Prism({size.x + 0.9f, size.x * 0.2f, size.z + 0.8f}).Painted(look.roof),
                 glm::vec3(0, size.y + size.x * 0.1f, 0));
    }
    // High windows on both sides
    for (float side : {-1.0f, 1.0f})
        for (float along = -front + 1.6f; along < front - 1; along += 3)
            AddBox(form, {0.1f, 1, 2}, {side * (size.x / 2 + 0.01f), size.y - 1.8f, along}, window_glass);
    const float part = size.x / float(look.doors);
    for (int door = 0; door < look.doors; ++door) {
        // Each door stands in the middle of an equal part of the front. A front of 26 with three
        // doors has parts of 8.67; 66% of that would be 5.72, so the limit of 5 applies.
        const float middle = (float(door) + 0.5f) * part - size.x / 2, width = std::min(part * 0.66f, 5.0f);
        AddBox(form, {width + 0.4f, 4.3f, 0.12f}, {middle, 0, front}, window_frame);
        // Frame, wings and bars are 0.12, 0.2 and 0.26 deep around the same plane, so each shows
        // in front of the one before.
        for (float side : {-0.25f, 0.25f})
            AddBox(form, {width / 2 - 0.08f, 4.1f, 0.2f}, {middle + side * width, 0, front}, look.door);
        for (float height : {1.2f, 2.6f})
            AddBox(form, {width, 0.1f, 0.26f}, {middle, height, front}, Shade(look.door, 0.75f));
        AddBox(form, {1.3f, 0.7f, 0.2f}, {middle, 4.8f, front}, window_frame);
    }
    Block(Stand(field, "Hall", spot, std::move(form)), size);
}

void SchoolBuilding(Scene& field, Spot spot, glm::vec2 ground, int storeys, bool has_entrance) {
    const Color wall = ParseColor("#EFE6D4"), trim = ParseColor("#D9CDB6");
    const glm::vec3 size = {ground.x, float(storeys) * storey_height, ground.y};
    MeshData form;
    AddBox(form, size, {0, 0, 0}, wall);
    AddBox(form, {size.x + 0.2f, 0.5f, size.z + 0.2f}, {0, 0, 0}, ParseColor("#9C9484"));
    for (int side = 0; side < 4; ++side) {
        // Odd sides swap width and depth: a ground of 30 by 12 gives length 30 and distance 6 for
        // side 0, but 12 and 15 for side 1.
        const float length = side % 2 ? size.z : size.x, away = (side % 2 ? size.x : size.z) / 2;
        const glm::mat4 turned = glm::rotate(glm::mat4(1), float(side) * glm::half_pi<float>(), {0, 1, 0});
        // The pillars at the ends are 0.5 wide, so a length reduced by 0.5 lets them end flush
        // with the wall.
        AddClassrooms(form, glm::translate(turned, {0, 0, away}), length - 0.5f, storeys, trim);
    }
    if (has_entrance) AddSchoolEntrance(form, size);
    SceneObject& house = Stand(field, "School", spot, std::move(form));
    // The obstacle includes the pillars, which would hide a player who runs along the wall.
    Block(house, {size.x + 0.5f, size.y, size.z + 0.5f});
    if (!has_entrance) return;
    BlockPart(house, {entrance.x, size.y, entrance.y}, {0, 0, size.z / 2});
    Porch(field, spot, size.z / 2);
}

// Lays a floor at `height`, with railings around it and a gap of width `entry` in the middle of
// the +z side.
void RoofTerrace(Scene& field, Spot spot, glm::vec2 ground, float height, float entry) {
    constexpr float thickness = 0.12f;
    const float top = height + thickness;
    const Color metal = ParseColor("#6F8FA0"), tank = ParseColor("#E8EDF0");
    MeshData form;
    AddBox(form, {ground.x + 0.5f, thickness, ground.y + 0.5f}, {0, height, 0},
           DarkenedForGround(ParseColor("#A9BFB2")));
    SceneObject& roof = Stand(field, "Roof", spot, {});
    BlockPart(roof, {ground.x, thickness, ground.y}, {0, height, 0}, GameDefine::BG_LAYER).tag = "Stone";
    // Rails must run along x or z: the obstacle is an unrotated box around both ends, so a
    // diagonal rail would block the whole rectangle between them.
    const auto rail = [&](glm::vec2 from, glm::vec2 to) {
        const glm::vec2 way = to - from, middle = (from + to) / 2.0f;
        for (float up : {0.15f, 0.75f, 1.35f})
            AddRod(form, {from.x, top + up, from.y}, {to.x, top + up, to.y}, 0.07f, metal);
        // A rail of 8.4 gives int(5.6) = 5 gaps of 1.68, and so six posts. The minimum of one
        // avoids a division by zero for short rails.
        const int posts = std::max(1, int(glm::length(way) / 1.5f));
        for (int post = 0; post <= posts; ++post) {
            const glm::vec2 place = glm::mix(from, to, float(post) / float(posts));
            AddBox(form, {0.07f, 1.4f, 0.07f}, {place.x, top, place.y}, metal);
        }
        BlockPart(roof, {std::abs(way.x) + 0.1f, 2.5f, std::abs(way.y) + 0.1f}, {middle.x, top, middle.y},
                  GameDefine::WAll_02_LAYER);
    };
    const glm::vec2 edge = ground / 2.0f - 0.1f;
    rail({-edge.x, -edge.y}, {edge.x, -edge.y});
    for (float side : {-1.0f, 1.0f}) {
        rail({side * edge.x, -edge.y}, {side * edge.x, edge.y});
        rail({side * entry / 2, edge.y}, {side * edge.x, edge.y});
    }
    // This must follow the last call of `rail`, which still adds to the form.
    roof.GetRequired<MeshRenderer>().mesh = std::make_shared<Mesh>(std::move(form));
    // The water tank is an object of its own, so that it can fade without the roof.
    const glm::vec3 corner = {-edge.x + 2, top, -edge.y + 2};
    MeshData water;
    water.Add(forms::Cylinder(1.1f, 2, 16).Painted(tank), corner + glm::vec3(0, 1.5f, 0));
    AddBox(water, {2, 0.5f, 2}, corner, metal);
    BlockPart(Stand(field, "Tank", spot, std::move(water)), {2.2f, 2.5f, 2.2f}, corner);
}

// The stairs start at the Spot and rise towards +z. Their length follows from `height` and
// stairs_steepness.
void Stairs(Scene& field, Spot spot, float width, float height) {
    constexpr float step = 0.24f;
    const float length = height / stairs_steepness;
    const Color stone = ParseColor("#CFC7B6"), metal = ParseColor("#6F8FA0");
    MeshData form;
    // Rounding up keeps each step at most 0.24 high: a height of 3.5 gives 15 steps of about
    // 0.233.
    const int steps = int(std::ceil(height / step));
    for (int i = 0; i < steps; ++i) {
        // The top step ends a little below the upper floor: at the same height both would flicker.
        const float top = height * float(i + 1) / float(steps) - 0.01f, depth = length / float(steps);
        AddBox(form, {width, top, depth}, {0, 0, (float(i) + 0.5f) * depth},
               i % 2 ? stone : Shade(stone, 0.93f));
    }
    SceneObject& stairs = Stand(field, "Stairs", spot, {});
    // Characters walk on a slope, not on the steps.
    SceneObject& slope = stairs.AddChild("Slope");
    slope.layer = Layers::Number(GameDefine::BG_LAYER);
    slope.tag = "Stone";
    const float angle = std::atan(stairs_steepness), way = std::hypot(length, height);
    slope.transform.SetLocalPosition({0, height / 2, length / 2});
    slope.transform.SetLocalRotation(FromDegrees({-glm::degrees(angle), 0, 0}));
    auto& body = slope.Add<BoxCollider>();
    body.size = {width, 0.3f, way};
    // The upper face, not the middle, must lie on the line from the foot of the stairs to the
    // upper floor, so the box is lowered by half its thickness.
    body.center = {0, -0.15f, 0};
    // A trigger below the slope. It lets the stairs fade when they hide the player from the camera.
    SceneObject& below = BlockPart(stairs, {width, height, way}, slope.transform.LocalPosition());
    below.transform.SetLocalRotation(slope.transform.LocalRotation());
    auto& inside = below.GetRequired<BoxCollider>();
    // Puts the trigger's top at -0.3, the underside of the slope's collider. For a height of 3,
    // the middle is at -1.8.
    inside.center.y = -0.3f - height / 2;
    inside.trigger = true;
    for (float side : {-0.5f, 0.5f}) {
        const float x = side * (width + 0.1f);
        for (float up : {0.6f, 1.1f})
            AddRod(form, {x, up, 0}, {x, height + up, length}, 0.07f, metal);
        for (int post = 0; post <= 6; ++post)
            AddBox(form, {0.07f, 1.1f, 0.07f}, {x, height * float(post) / 6, length * float(post) / 6},
                   metal);
        // One upright box closes the whole side, up to 2.5 above the upper floor, so nobody gets
        // under the stairs from there either.
        BlockPart(stairs, {0.1f, height + 2.5f, length}, {x, 0, length / 2}, GameDefine::WAll_02_LAYER);
    }
    stairs.GetRequired<MeshRenderer>().mesh = std::make_shared<Mesh>(std::move(form));
}

}
