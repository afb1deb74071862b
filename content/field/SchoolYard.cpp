/*
 * Builds the things of a school yard: sports ground, goals, ball court, fence, pool, flower bed
 * and bicycle shed. A function collects painted shapes around a local origin in a `MeshData`,
 * hands that to `Stand`, which puts it into the field at a spot, and then adds blocks to the
 * object it gets back. The mesh is moved into `Stand`, so all shapes must be in it before. Lines
 * on the ground come from `AddLine` and `AddOval`; they get no block and are raised slightly above
 * the paving.
 */
#include "content/field/FieldForms.h"

#include "engine/render/Renderer.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {
namespace {

// Adds a line on the ground, from one point to another.
void AddLine(MeshData& form, glm::vec2 from, glm::vec2 to, float width, Color color) {
    // A flat strip is made along z, turned and moved to the middle of the line. `atan2(x, y)`
    // gives the angle from the z axis: from (0, 0) to (3, 0) it is 90 degrees, which turns the
    // strip along x. The strip lies at height 0, so the caller has to raise it.
    const glm::vec2 way = to - from, middle = (from + to) / 2.0f;
    const glm::mat4 place = glm::translate(glm::mat4(1), {middle.x, 0, middle.y});
    form.Add(forms::Plane({width, glm::length(way)}).Painted(DarkenedForGround(color)),
             glm::rotate(place, std::atan2(way.x, way.y), {0, 1, 0}));
}

// Adds the outline of a running track: two straight lines with a half circle at each end.
void AddOval(MeshData& form, glm::vec2 size, float width, Color color) {
    constexpr int sides = 14;
    // `size.x` must not be less than `size.y`, or the straight part becomes negative. Where both
    // are equal it is 0, and the outline becomes a circle, as for the centre circles below.
    const float radius = size.y / 2, straight = size.x / 2 - radius;
    std::vector<glm::vec2> points;
    for (int end : {1, -1})
        for (int side = 0; side <= sides; ++side) {
            // The first half circle runs from +y round to -y at the right end. The second is the
            // same one mirrored through the origin, so it starts at -y on the left, and the points
            // follow one another round the outline.
            const float angle = glm::pi<float>() * float(side) / sides;
            points.push_back(float(end) *
                             glm::vec2(straight + radius * std::sin(angle), radius * std::cos(angle)));
        }
    // The two long straight lines come from joining the half circles: one between point 14 and
    // point 15, the other from the last point back to the first, through the modulo.
    for (size_t i = 0; i < points.size(); ++i)
        AddLine(form, points[i], points[(i + 1) % points.size()], width, color);
}

}

void SportsGround(Scene& field, Area area) {
    const glm::vec2 size = area.to - area.from, middle = (area.from + area.to) / 2.0f;
    Paving(field, area, ParseColor("#D8BD92"));
    const Color white = ParseColor("#FAF8F2");
    MeshData lines;
    // Both sides shrink by 2.2 with each lane, so the lanes are 1.1 apart and their straight parts
    // stay equally long. The ground must be more than 8.2 wide, or the innermost oval has no
    // radius left.
    for (int lane = 0; lane < 4; ++lane)
        AddOval(lines, size - 1.6f - 2.2f * float(lane), 0.12f, white);
    // Half the pitch's size, chosen to fit into the innermost oval. The school's ground of 28.5 by
    // 21 gives 14.25 - 9.5 = 4.75 and 10.5 - 5 = 5.5, a pitch of 9.5 by 11.
    const glm::vec2 pitch = size / 2.0f - glm::vec2(size.y / 2 - 1, 5);
    for (float side : {-1.0f, 1.0f}) {
        AddLine(lines, {-pitch.x, side * pitch.y}, {pitch.x, side * pitch.y}, 0.12f, white);
        AddLine(lines, {side * pitch.x, -pitch.y}, {side * pitch.x, pitch.y}, 0.12f, white);
    }
    AddLine(lines, {0, -pitch.y}, {0, pitch.y}, 0.12f, white);
    AddOval(lines, {4.4f, 4.4f}, 0.12f, white);
    SceneObject& marks = Stand(field, "Lines", {middle}, std::move(lines));
    // A spot has no height, so the lines are raised after `Stand`. In the plane of the paving they
    // would flicker.
    marks.transform.SetPosition({middle.x, 0.03f, middle.y});
    marks.GetRequired<MeshRenderer>().castsShadow = false;
}

void SoccerGoal(Scene& field, Spot spot) {
    const Color white = ParseColor("#F7F7F4"), net = ParseColor("#C9D3DA");
    MeshData form;
    for (float side : {-2.0f, 2.0f}) {
        AddRod(form, {side, 0, 0}, {side, 2, 0}, 0.12f, white);
        AddRod(form, {side, 2, 0}, {side, 0, -1.3f}, 0.06f, white);
    }
    AddRod(form, {-2, 2, 0}, {2, 2, 0}, 0.12f, white);
    AddRod(form, {-2, 0, -1.3f}, {2, 0, -1.3f}, 0.06f, white);
    for (int string = 1; string < 12; ++string) {
        // Strings run from -5/3 to 5/3 in steps of 1/3. Numbers 0 and 12 are left out, as the
        // slanting rods at the sides are there.
        const float x = float(string) / 3 - 2;
        AddRod(form, {x, 2, 0}, {x, 0, -1.3f}, 0.02f, net);
    }
    for (int string = 1; string < 6; ++string) {
        // The share of the way down the slope: string 3 gives 0.5 and hangs at height 1, 0.65
        // behind the crossbar.
        const float part = float(string) / 6;
        AddRod(form, {-2, 2 - 2 * part, -1.3f * part}, {2, 2 - 2 * part, -1.3f * part}, 0.02f, net);
    }
    SceneObject& goal = Stand(field, "Goal", spot, std::move(form));
    BlockPart(goal, {4.2f, 2, 1.4f}, {0, 0, -0.65f}, GameDefine::WAll_02_LAYER);
}

void BallCourt(Scene& field, Area area, Color color) {
    const glm::vec2 half = (area.to - area.from) / 2.0f, middle = (area.from + area.to) / 2.0f;
    Paving(field, area, color, 2);
    const Color white = ParseColor("#FAF8F2"), metal = ParseColor("#46506B");
    MeshData lines;
    const glm::vec2 edge = half - 0.6f;
    for (float side : {-1.0f, 1.0f}) {
        AddLine(lines, {-edge.x, side * edge.y}, {edge.x, side * edge.y}, 0.1f, white);
        AddLine(lines, {side * edge.x, -edge.y}, {side * edge.x, edge.y}, 0.1f, white);
        for (float x : {-1.8f, 1.8f})
            AddLine(lines, {x, side * edge.y}, {x, side * (edge.y - 4.5f)}, 0.1f, white);
        AddLine(lines, {-1.8f, side * (edge.y - 4.5f)}, {1.8f, side * (edge.y - 4.5f)}, 0.1f, white);

        // A new mesh for each side, because `Stand` takes it over.
        MeshData basket;
        AddRod(basket, {0, 0, 0}, {0, 3.2f, 0}, 0.16f, metal);
        AddRod(basket, {0, 3.1f, 0}, {0, 3.3f, 1}, 0.12f, metal);
        AddBox(basket, {1.8f, 1.1f, 0.06f}, {0, 2.9f, 1}, white);
        AddBox(basket, {0.6f, 0.45f, 0.08f}, {0, 3, 1}, ParseColor("#D9534F"));
        basket.Add(forms::Cylinder(0.24f, 0.05f, 12).Painted(ParseColor("#E0702F")),
                   glm::vec3(0, 3.05f, 1.3f));
        basket.Add(forms::Cylinder(0.14f, 0.4f, 10, 0.22f).Painted(window_frame), glm::vec3(0, 2.84f, 1.3f));
        // The board and the ring hang towards local +z. The basket at the +z end is therefore
        // turned by 180 degrees, so that both reach over the court from 0.6 outside the line.
        const Spot stand = {middle + glm::vec2(0, side * half.y), side > 0 ? 180.0f : 0.0f};
        Block(Stand(field, "Basket", stand, std::move(basket)), {0.3f, 3, 0.3f});
    }
    AddLine(lines, {-edge.x, 0}, {edge.x, 0}, 0.1f, white);
    AddOval(lines, {3.6f, 3.6f}, 0.1f, white);
    SceneObject& marks = Stand(field, "Lines", {middle}, std::move(lines));
    marks.transform.SetPosition({middle.x, 0.04f, middle.y});
    marks.GetRequired<MeshRenderer>().castsShadow = false;
}

void Fence(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color) {
    const glm::vec2 way = to - from;
    const float length = glm::length(way), half = length / 2;
    MeshData form;
    // The number of gaps; there is one post more. A fence of 22.5 gets 9 gaps of 2.5, one of 24
    // gets 9 wider ones. At least 1 keeps a short fence from dividing by zero.
    const int posts = std::max(1, int(length / 2.5f));
    for (int post = 0; post <= posts; ++post)
        AddBox(form, {0.09f, height, 0.09f}, {0, 0, length * float(post) / float(posts) - half}, color);
    const int wires = int(height / 0.5f);
    // The wires are spread over the real height, with the top one flush with the posts. Below a
    // height of 0.5 there are none, and nothing is divided.
    for (int wire = 1; wire <= wires; ++wire)
        AddBox(form, {0.03f, 0.03f, length}, {0, height * float(wire) / float(wires) - 0.03f, 0}, color);
    const float direction = glm::degrees(std::atan2(way.x, way.y));
    Block(Stand(field, "Fence", {(from + to) / 2.0f, direction}, std::move(form)), {0.2f, height, length},
          GameDefine::WAll_02_LAYER);
}

void SwimmingPool(Scene& field, Spot spot, glm::vec2 size) {
    const Color rim = ParseColor("#EFF4F5"), water = ParseColor("#5CC3E4");
    MeshData form;
    constexpr float height = 0.9f, edge = 1.2f;
    AddBox(form, {size.x, height, size.y}, {0, 0, 0}, DarkenedForGround(rim));
    AddBox(form, {size.x - 2 * edge, 0.04f, size.y - 2 * edge}, {0, height, 0}, DarkenedForGround(water));
    // A pool 13 wide has 13 - 2.4 = 10.6 of water and so 5 lanes, each 2.12 wide. The water lies
    // on top of the raised box; nothing is sunk into the ground.
    const int lanes = std::max(2, int((size.x - 2 * edge) / 2));
    for (int lane = 0; lane < lanes; ++lane) {
        const float x = ((float(lane) + 0.5f) / float(lanes) - 0.5f) * (size.x - 2 * edge);
        AddBox(form, {0.6f, 0.5f, 0.6f}, {x, height, size.y / 2 - edge / 2}, ParseColor("#3E7FB0"));
        // The line lies half a lane to the left of the lane's middle, on the border with the lane
        // before. The first lane has the rim there and needs none.
        if (lane > 0)
            // The line ends a little before the water does: in the same plane both would flicker.
            AddBox(form, {0.1f, 0.06f, size.y - 2 * edge - 0.04f},
                   {x - (size.x - 2 * edge) / float(2 * lanes), height + 0.03f, 0}, ParseColor("#E2725B"));
    }
    Block(Stand(field, "Pool", spot, std::move(form)), {size.x, 1.5f, size.y}, GameDefine::WAll_02_LAYER);
}

void FlowerBed(Scene& field, Spot spot, float length) {
    MeshData form;
    AddBox(form, {length, 0.35f, 1.1f}, {0, 0, 0}, ParseColor("#B08A6A"));
    AddBox(form, {length - 0.2f, 0.1f, 0.9f}, {0, 0.32f, 0}, DarkenedForGround(ParseColor("#6E8F4E")));
    const int flowers = int(length * 3);
    for (int flower = 0; flower < flowers; ++flower) {
        const float x = (float(flower) + 0.5f) / float(flowers) * (length - 0.4f) - length / 2 + 0.2f;
        constexpr const char* blossoms[] = {"#F2C744", "#E9718A", "#FFFFFF", "#9A7BD0"};
        // `flower * 3 % 4` gives 0, 3, 2, 1 and repeats, so neighbours differ in colour. The
        // flowers also alternate between two rows.
        form.Add(forms::Sphere(0.16f, 6).Painted(ParseColor(blossoms[flower * 3 % 4])),
                 glm::vec3(x, 0.55f, flower % 2 ? 0.24f : -0.2f));
    }
    Block(Stand(field, "Flowers", spot, std::move(form)), {length, 0.6f, 1.1f});
}

void BicycleShed(Scene& field, Spot spot, int bicycles) {
    const float width = float(bicycles) * 0.75f + 0.6f;
    const Color metal = ParseColor("#8FA0AC"), tyre = ParseColor("#2F3644");
    MeshData form;
    AddBox(form, {width + 0.6f, 0.1f, 2.8f}, {0, 2.4f, 0}, ParseColor("#4F8F82"));
    for (float side : {-0.5f, 0.5f})
        AddBox(form, {0.12f, 2.4f, 0.12f}, {side * width, 0, -1}, metal);
    for (int i = 0; i < bicycles; ++i) {
        // Centres the row: with 9 bicycles x runs from -3 to 3.
        const float x = (float(i) + 0.5f) * 0.75f - float(bicycles) * 0.375f;
        const Color paint = Accent(i * 2);
        for (float z : {-0.52f, 0.52f}) {
            const glm::mat4 wheel =
                glm::rotate(glm::translate(glm::mat4(1), {x, 0.33f, z}), glm::half_pi<float>(), {0, 0, 1});
            // Neither may be as thick as the frame, 0.05: surfaces in the same plane flicker.
            form.Add(forms::Cylinder(0.33f, 0.03f, 12).Painted(tyre), wheel);
            // Thicker than the frame and the tyre, so the disc stands out on both sides.
            form.Add(forms::Cylinder(0.27f, 0.07f, 12).Painted(ParseColor("#B9C2C8")), wheel);
        }
        AddRod(form, {x, 0.35f, -0.5f}, {x, 0.8f, -0.2f}, 0.05f, paint);
        AddRod(form, {x, 0.35f, -0.1f}, {x, 0.85f, 0.38f}, 0.05f, paint);
        AddRod(form, {x, 0.78f, -0.2f}, {x, 0.85f, 0.38f}, 0.05f, paint);
        AddRod(form, {x, 0.33f, 0.52f}, {x, 1, 0.34f}, 0.05f, paint);
        AddRod(form, {x - 0.22f, 1, 0.34f}, {x + 0.22f, 1, 0.34f}, 0.05f, tyre);
        AddBox(form, {0.14f, 0.06f, 0.26f}, {x, 0.88f, -0.25f}, tyre);
    }
    SceneObject& shed = Stand(field, "Bicycles", spot, std::move(form));
    Block(shed, {width, 2.4f, 2});
    AddFadeTrigger(shed, {width + 0.6f, 0.1f, 2.8f}, {0, 2.4f, 0});
}

}
