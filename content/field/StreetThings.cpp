/*
 * Builds things that stand along streets and in parks, from trees and lamps to swings and signs.
 * The functions share one pattern: shapes are gathered in local coordinates, `Stand` takes the
 * finished mesh and turns it to the spot, and blocks, lights, lettering or fade triggers are then
 * added to the object it returns. What has a front shows it towards local +z, so a spot's
 * direction is where the thing looks. Boxes are placed by their underside, but cylinders and
 * spheres by their middle: a trunk 2.8 high sits at 1.4.
 */
#include "content/field/FieldForms.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {

// Whitens each vertex by how far its normal points up: up to -0.1 the colour stays, at 0.1 it is
// half snow, from 0.3 on it is all snow. The form must already be painted, and it must not be
// tilted afterwards, or the snow would lie on its side.
static void SnowOn(MeshData& form) {
    const Color snow = ParseColor("#F4F8FD");
    for (size_t i = 0; i < form.colors.size(); ++i)
        form.colors[i] = glm::mix(form.colors[i], snow, glm::smoothstep(-0.1f, 0.3f, form.normals[i].y));
}

void CherryTree(Scene& field, glm::vec2 place) {
    const std::array<const char*, 4> leaves = Leaves(field);
    // The middle of each ball of leaves and, as the fourth number, its radius. `leaves` holds four
    // colours, one per ball, so a fifth ball would need a fifth colour.
    constexpr glm::vec4 crowns[] = {
        {0, 3.7f, 0, 1.5f}, {1.1f, 3.2f, 0.4f, 1.1f}, {-0.9f, 3.3f, 0.7f, 1.15f}, {-0.1f, 3.1f, -1.1f, 1.1f}};
    MeshData form;
    form.Add(forms::Cylinder(0.24f, 2.8f, 8, 0.15f).Painted(ParseColor("#6B4A3C")), glm::vec3(0, 1.4f, 0));
    for (size_t i = 0; i < std::size(crowns); ++i) {
        MeshData crown = forms::Sphere(crowns[i].w, 12).Painted(Shade(ParseColor(leaves[i]), 0.85f));
        // Done before the ball joins the tree, so that the trunk stays free of snow.
        if (IsSnowy(field)) SnowOn(crown);
        form.Add(crown, glm::vec3(crowns[i]));
    }
    // Turn each tree differently, so that they don't look alike.
    SceneObject& tree = Stand(field, "Tree", {place, place.x * 40 + place.y * 25}, std::move(form));
    // Blocks just the trunk. The lowest leaves hang at 3.1 - 1.1 = 2, so one can walk beneath
    // them.
    Block(tree, {0.6f, 3, 0.6f});
    AddFadeTrigger(tree, {3.2f, 2.8f, 3.2f}, {0, 2.3f, 0});
}

void StreetLamp(Scene& field, Spot spot) {
    const Color metal = ParseColor("#46506B");
    MeshData form;
    form.Add(forms::Cylinder(0.09f, 4.2f, 8, 0.06f).Painted(metal), glm::vec3(0, 2.1f, 0));
    form.Add(forms::Cylinder(0.18f, 0.3f, 8).Painted(metal), glm::vec3(0, 0.15f, 0));
    AddBox(form, {0.08f, 0.08f, 0.9f}, {0, 4.1f, 0.4f}, metal);
    AddBox(form, {0.3f, 0.12f, 0.6f}, {0, 3.98f, 0.75f}, ParseColor("#FFF3CE"));
    SceneObject& lamp = Stand(field, "Lamp", spot, std::move(form));
    Block(lamp, {0.3f, 4, 0.3f});
    // Just below the lamp's head, whose underside is at 3.98, and as far out as its middle.
    LightLamp(field, lamp, {0, 3.9f, 0.75f});
}

void Bench(Scene& field, Spot spot) {
    const Color wood = ParseColor("#A9774B"), metal = ParseColor("#46506B");
    MeshData form;
    AddBox(form, {1.9f, 0.08f, 0.5f}, {0, 0.42f, 0}, wood);
    // The backrest is at -z, so whoever sits here looks along the spot's direction.
    AddBox(form, {1.9f, 0.36f, 0.07f}, {0, 0.58f, -0.25f}, wood);
    for (float side : {-0.8f, 0.8f})
        AddBox(form, {0.08f, 0.42f, 0.46f}, {side, 0, 0}, metal);
    Block(Stand(field, "Bench", spot, std::move(form)), {1.9f, 0.9f, 0.6f});
}

void VendingMachine(Scene& field, Spot spot, Color color) {
    constexpr glm::vec3 size = {1.1f, 1.9f, 0.75f};
    MeshData form;
    AddBox(form, size, {0, 0, 0}, color);
    AddBox(form, {0.9f, 0.85f, 0.06f}, {0, 0.9f, size.z / 2}, ParseColor("#EAF4FA"));
    // Two rows of five, the first five above. The cans are centred on the front like the pane but
    // are deeper, 0.1 against 0.06, so they stick out 0.02 further and stay visible.
    for (int can = 0; can < 10; ++can)
        AddBox(form, {0.11f, 0.24f, 0.1f},
               {-0.32f + 0.16f * float(can % 5), can < 5 ? 1.38f : 1.0f, size.z / 2}, Accent(can * 2));
    AddBox(form, {0.6f, 0.2f, 0.06f}, {0, 0.3f, size.z / 2}, ParseColor("#2E3550"));
    Block(Stand(field, "VendingMachine", spot, std::move(form)), size);
}

void Gate(Scene& field, Spot spot, float width, Color color, const char* name) {
    MeshData beams;
    AddBox(beams, {width + 1.8f, 0.5f, 0.6f}, {0, 5.3f, 0}, color);
    AddBox(beams, {width + 2.4f, 0.18f, 0.8f}, {0, 5.8f, 0}, ParseColor("#2E3550"));
    AddBox(beams, {width + 0.4f, 0.34f, 0.4f}, {0, 4.4f, 0}, color);
    const Color plate = ParseColor("#2E3550");
    AddBox(beams, {2, 0.9f, 0.5f}, {0, 4.5f, 0}, plate);
    SceneObject& gate = Stand(field, "Gate", spot, std::move(beams));
    Lettering letters(name, plate, window_frame);
    // Writes the name on both faces. 0.26 is a little more than half the plate's depth of 0.5,
    // which keeps the letters just in front of it.
    for (float side : {0.0f, 180.0f})
        letters.Write({0, 4.95f, 0}, side, 0.26f, 0.72f, {0.85f, 0});
    std::move(letters).PutOn(gate);
    const float turn = glm::radians(spot.direction);
    // The pillars are objects of their own with their own blocks. The beams get none, so the
    // passage between the pillars stays open.
    for (float side : {-0.5f, 0.5f}) {
        MeshData pillar;
        pillar.Add(forms::Cylinder(0.3f, 5.4f, 12, 0.25f).Painted(color), glm::vec3(0, 2.7f, 0));
        // The gate's local x axis after its turn, as `Stand` doesn't place the pillars relative to
        // the gate. At 0 degrees a width of 8 puts them at x = -4 and 4; at 90 degrees they lie
        // along z.
        const glm::vec2 aside = side * width * glm::vec2(std::cos(turn), -std::sin(turn));
        Block(Stand(field, "Pillar", {spot.place + aside, spot.direction}, std::move(pillar)),
              {0.6f, 5, 0.6f});
    }
}

void Car(Scene& field, Spot spot, Color color) {
    const Color tyre = ParseColor("#2F3644");
    MeshData form;
    AddBox(form, {1.7f, 0.6f, 4}, {0, 0.3f, 0}, color);
    AddBox(form, {1.5f, 0.55f, 2.2f}, {0, 0.9f, -0.3f}, window_glass);
    AddBox(form, {1.55f, 0.08f, 1.9f}, {0, 1.45f, -0.3f}, color);
    for (float x : {-0.8f, 0.8f}) {
        for (float z : {-1.25f, 1.25f}) {
            const glm::mat4 wheel =
                glm::rotate(glm::translate(glm::mat4(1), {x, 0.33f, z}), glm::half_pi<float>(), {0, 0, 1});
            form.Add(forms::Cylinder(0.33f, 0.24f, 12).Painted(tyre), wheel);
        }
        // `x * 0.75f` is -0.6 or 0.6. The pale lights at +z mark the front, the red ones the back.
        AddBox(form, {0.35f, 0.18f, 0.1f}, {x * 0.75f, 0.6f, 2}, ParseColor("#FFF3CE"));
        AddBox(form, {0.35f, 0.18f, 0.1f}, {x * 0.75f, 0.6f, -2}, ParseColor("#D2483A"));
    }
    Block(Stand(field, "Car", spot, std::move(form)), {1.8f, 1.5f, 4.1f});
}

void Stall(Scene& field, Spot spot, Color color) {
    const Color wood = ParseColor("#B98B58");
    MeshData form;
    AddBox(form, {2.6f, 0.95f, 1.1f}, {0, 0, 0}, wood);
    AddBox(form, {2.8f, 0.08f, 1.4f}, {0, 0.95f, 0}, Shade(wood, 1.2f));
    for (float x : {-1.25f, 1.25f})
        for (float z : {-0.5f, 0.5f})
            AddBox(form, {0.08f, 2.9f, 0.08f}, {x, 0, z}, wood);
    constexpr int stripes = 7;
    // `i - 3` centres the seven stripes, which are 3.2 / 7 wide and together reach from -1.6 to
    // 1.6. As their number is odd, both outer ones have the stall's colour. Another number of
    // stripes needs another middle than 3.
    for (int i = 0; i < stripes; ++i)
        AddBox(form, {3.2f / stripes, 0.1f, 1.9f}, {(float(i) - 3) * 3.2f / stripes, 2.9f, 0.1f},
               i % 2 ? window_frame : color);
    // The front board ends below the stripes, to avoid z-fighting.
    AddBox(form, {3.2f, 0.35f, 0.06f}, {0, 2.55f, 1.02f}, color);
    for (int ware = 0; ware < 8; ++ware)
        form.Add(forms::Sphere(0.13f, 8).Painted(Accent(ware)),
                 glm::vec3(-1.05f + 0.3f * float(ware), 1.13f, ware % 2 ? 0.2f : 0.45f));
    for (float x : {-1.2f, 0.0f, 1.2f})
        form.Add(forms::Capsule(0.17f, 0.46f, 10).Painted(ParseColor("#E8523F")), glm::vec3(x, 2.38f, 1));
    SceneObject& stall = Stand(field, "Stall", spot, std::move(form));
    Block(stall, {2.8f, 2.2f, 1.4f});
    AddFadeTrigger(stall, {3.2f, 0.5f, 1.9f}, {0, 2.5f, 0.1f});
}

void Bunting(Scene& field, glm::vec2 from, glm::vec2 to, float height) {
    const glm::vec2 way = to - from;
    constexpr int flags = 14;
    // A point on the sagging string, relative to its middle. `part * (1 - part)` is 0 at both ends
    // and 0.25 halfway, where the string hangs 2.4 * 0.25 = 0.6 lower.
    const auto at = [&](int flag) {
        const float part = float(flag) / flags;
        const glm::vec2 place = (part - 0.5f) * way;
        return glm::vec3(place.x, height - 2.4f * part * (1 - part), place.y);
    };
    // A quarter turn more than the string's direction, because a flag's width lies along its local
    // x axis and must follow the string.
    const float turn = std::atan2(way.x, way.y) + glm::half_pi<float>();
    MeshData form;
    for (int flag = 0; flag < flags; ++flag) {
        AddRod(form, at(flag), at(flag + 1), 0.03f, window_frame);
        // The transformations apply from the last to the first: the flag is turned upside down,
        // then along the string, then moved to just below the middle of its piece.
        const glm::mat4 place =
            glm::rotate(glm::rotate(glm::translate(glm::mat4(1),
                                                   (at(flag) + at(flag + 1)) / 2.0f - glm::vec3(0, 0.2f, 0)),
                                    turn, {0, 1, 0}),
                        glm::pi<float>(), {0, 0, 1});
        // The flags must be thinner than the string: surfaces in the same plane flicker.
        form.Add(forms::Prism({0.36f, 0.42f, 0.01f}).Painted(Accent(flag)), place);
    }
    // No direction is passed, since the points already follow the string's way across the field.
    // There is no block either, so one can pass beneath.
    Stand(field, "Bunting", {(from + to) / 2.0f}, std::move(form));
}

void Swings(Scene& field, Spot spot) {
    const Color metal = ParseColor("#3E7FB0"), seat = ParseColor("#E0922F");
    MeshData form;
    for (float x : {-2.0f, 2.0f})
        for (float z : {-0.9f, 0.9f})
            AddRod(form, {x, 0, z}, {x, 2.5f, 0}, 0.1f, metal);
    AddRod(form, {-2.1f, 2.5f, 0}, {2.1f, 2.5f, 0}, 0.1f, metal);
    for (float x : {-1.0f, 1.0f}) {
        for (float side : {-0.25f, 0.25f})
            AddRod(form, {x + side, 2.5f, 0}, {x + side, 0.5f, 0.1f * x}, 0.03f, window_frame);
        // `0.1f * x` swings one seat slightly forward and the other back. The ropes above end at
        // the same offset.
        AddBox(form, {0.6f, 0.06f, 0.26f}, {x, 0.47f, 0.1f * x}, seat);
    }
    Block(Stand(field, "Swings", spot, std::move(form)), {4.2f, 2.4f, 1.2f}, GameDefine::WAll_02_LAYER);
}

void Slide(Scene& field, Spot spot) {
    const Color metal = ParseColor("#3E9B6E"), slide = ParseColor("#F2C744");
    MeshData form;
    AddBox(form, {1, 0.1f, 1}, {0, 1.6f, -1}, slide);
    for (float x : {-0.45f, 0.45f}) {
        for (float z : {-1.45f, -0.55f})
            AddRod(form, {x, 0, z}, {x, 2.3f, z}, 0.08f, metal);
        AddRod(form, {x, 1.85f, -0.5f}, {x, 0.4f, 1.9f}, 0.1f, metal);
        AddRod(form, {x, 0, -2.2f}, {x, 1.6f, -1.5f}, 0.07f, metal);
    }
    AddRod(form, {0, 1.6f, -0.5f}, {0, 0.2f, 1.9f}, 0.08f, slide);
    // Tilted by 0.53, about 30 degrees, with the +z end down. Half its length is 1.4, so it falls
    // from about 1.64 at z = -0.5, the platform's edge, to about 0.22 at z = 1.9. Length, angle
    // and middle have to be changed together.
    const glm::mat4 way = glm::rotate(glm::translate(glm::mat4(1), {0, 0.93f, 0.7f}), 0.53f, {1, 0, 0});
    form.Add(forms::Box({0.8f, 0.06f, 2.8f}).Painted(slide), way);
    // The rungs follow the slanting rods at the sides: those move 0.7 forward over a height of
    // 1.6, which makes 0.118 for each 0.27.
    for (int rung = 1; rung < 6; ++rung)
        AddRod(form, {-0.45f, 0.27f * float(rung), -2.2f + 0.118f * float(rung)},
               {0.45f, 0.27f * float(rung), -2.2f + 0.118f * float(rung)}, 0.05f, metal);
    Block(Stand(field, "Slide", spot, std::move(form)), {1.2f, 2.2f, 4.2f});
}

void WaySign(Scene& field, Spot spot, Color color, const char* goal) {
    const Color metal = ParseColor("#46506B");
    MeshData form;
    form.Add(forms::Cylinder(0.07f, 3, 8).Painted(metal), glm::vec3(0, 1.5f, 0));
    // The sign is an arrow along the z axis. `Stand` then turns the arrow to `spot.direction`.
    AddBox(form, {0.1f, 0.5f, 1.3f}, {0, 2.3f, 0.5f}, color);
    // The prism's point is turned from up to +z. Its middle is half its height of 0.5 beyond the
    // board, which ends at 1.15.
    const glm::mat4 tip =
        glm::rotate(glm::translate(glm::mat4(1), {0, 2.55f, 1.4f}), glm::half_pi<float>(), {1, 0, 0});
    form.Add(forms::Prism({0.1f, 0.5f, 0.9f}).Painted(color), tip);
    SceneObject& sign = Stand(field, "Sign", spot, std::move(form));
    Block(sign, {0.3f, 2.5f, 0.3f});
    Lettering name(goal, color, window_frame);
    // The arrow's broad faces look along x, so the name is written at 90 and 270 degrees and can
    // be read from both sides.
    for (float side : {90.0f, 270.0f})
        name.Write({0, 2.55f, 0.5f}, side, 0.06f, 0.4f, {0.48f, 0});
    std::move(name).PutOn(sign);
}

}
