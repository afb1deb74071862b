/*
 * Builds the sea, the quay with its cargo and crane, the ships and the lighthouse. The usual order
 * is to gather all forms in one `MeshData`, move it into `Stand` and then give the new object its
 * obstacles; `QuayCrane` makes the object first. Heights count from the ground at 0, and the ships
 * take theirs from `sea_level` below it. `AddBox` places a box by the middle of its lower side,
 * but `forms::Cylinder` is placed by its centre, so the heights in the two kinds of call mean
 * different things.
 */
#include "content/field/FieldForms.h"

#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {
namespace {

constexpr float sea_level = -1.5f;
constexpr glm::vec3 container = {6, 2.6f, 2.4f};

void AddContainer(MeshData& form, glm::vec3 place, int number) {
    const Color color = Shade(Accent(number), 0.9f);
    AddBox(form, container, place, color);
    // The ribs of the walls, and the bars of the doors
    for (float side : {-1.0f, 1.0f})
        for (int rib = 0; rib < 5; ++rib)
            AddBox(form, {0.5f, container.y - 0.3f, 0.08f},
                   place + glm::vec3(-2.4f + 1.2f * float(rib), 0.15f, side * container.z / 2),
                   Shade(color, 0.84f));
    for (float side : {-0.7f, -0.3f, 0.3f, 0.7f})
        AddBox(form, {0.1f, container.y - 0.2f, 0.08f},
               place + glm::vec3(container.x / 2 + 0.02f, 0.1f, side), Shade(window_frame, 0.9f));
}

// Adds a ship's hull: a box that ends in a wedge, the bow. `from` is the height of the hull's lower side.
void AddHull(MeshData& form, glm::vec3 size, float from, Color color) {
    // The bow takes 0.9 of the width off the length, so `size.z` must be larger than that. For a
    // hull 9 m wide and 40 m long, the bow is 8.1 m: the box runs from z = -20 to 11.9 and the
    // wedge from there to 20.
    const float bow = size.x * 0.9f, body = size.z - bow;
    AddBox(form, {size.x, size.y, body}, {0, from, -bow / 2}, color);
    // The turn about x makes the prism point ahead. Its height becomes the bow's length and its
    // length the hull's height, hence the order of the sizes below.
    const glm::mat4 wedge = glm::rotate(glm::translate(glm::mat4(1), {0, from + size.y / 2, body / 2}),
                                        glm::half_pi<float>(), {1, 0, 0});
    form.Add(forms::Prism({size.x, bow, size.y}).Painted(color), wedge);
}

void AddShipsHouse(MeshData& form, glm::vec3 size, glm::vec3 place) {
    const Color white = ParseColor("#F3F5F6");
    AddBox(form, size, place, white);
    for (float up = 1; up + 0.8f < size.y; up += 2.2f)
        AddBox(form, {size.x + 0.1f, 0.7f, size.z + 0.1f}, place + glm::vec3(0, up, 0), window_glass);
    AddBox(form, {size.x + 0.8f, 0.25f, size.z + 0.8f}, place + glm::vec3(0, size.y, 0),
           ParseColor("#C9D3DA"));
}

}

void Sea(Scene& field, Area area) {
    const glm::vec2 size = area.to - area.from, middle = (area.from + area.to) / 2.0f;
    MeshData water;
    water.Add(forms::Plane(size).Painted(DarkenedForGround(ParseColor("#3E86B8"))),
              glm::vec3(0, sea_level, 0));
    // Bright stripes on the waves, near the land
    for (int wave = 0; wave < 150; ++wave) {
        // The remainders scatter the stripes in the same way each time. x counts from the edge at
        // `area.from` and runs from 24 to 114.2 m. In z, `size.y` cancels out, so the stripes
        // begin 70 m before the middle. Wave 2 lies at 74 * 1.1 + 24 = 105.4 from the edge and at
        // -70 + 106 = 36 from the middle.
        const glm::vec2 place =
            area.from - middle +
            glm::vec2(float(wave * 37 % 83) * 1.1f + 24, size.y / 2 - 70 + float(wave * 53 % 230));
        water.Add(
            forms::Plane({0.16f, 2 + float(wave % 4)}).Painted(DarkenedForGround(ParseColor("#A5D4EA"))),
            glm::vec3(place.x, sea_level + 0.06f, place.y));
    }
    Stand(field, "Sea", {middle}, std::move(water)).GetRequired<MeshRenderer>().castsShadow = false;
}

// The form is built along z and then turned so that z points from `from` to `to`. The tyres hang
// on the +x side and the bollards stand at x = -`inland`. Swapping the two points therefore puts
// the tyres on the other side of the wall.
void QuayEdge(Scene& field, glm::vec2 from, glm::vec2 to, float inland) {
    const glm::vec2 way = to - from;
    const float length = glm::length(way);
    const Color stone = ParseColor("#B9B2A4"), yellow = ParseColor("#E8B93A"), dark = ParseColor("#3A4152");
    MeshData form;
    // The wall ends a little below the ground: at the same height both would flicker.
    AddBox(form, {0.5f, 2, length}, {0, -2.01f, 0}, Shade(stone, 0.75f));
    // The number of stripes is odd, so that the first and the last stripe are dark. Where two edges meet, the
    // stripes match.
    const int stripes = int(length / 1.5f) | 1;
    for (int i = 0; i < stripes; ++i) {
        const float part = length / float(stripes);
        AddBox(form, {0.36f, 0.26f, part}, {0, 0, (float(i) + 0.5f) * part - length / 2},
               i % 2 ? yellow : dark);
    }
    std::vector<glm::vec3> bollards;
    // An edge of 24 m gets bollards at -9, -1 and 7. One of 4 m or less gets none.
    for (float along = 3 - length / 2; along < length / 2 - 1; along += 8) {
        // The places are kept for the obstacles, which need the object that `Stand` makes once the
        // form is complete.
        const glm::vec3 foot = bollards.emplace_back(-inland, 0, along);
        form.Add(forms::Cylinder(0.2f, 0.6f, 10).Painted(dark), foot + glm::vec3(0, 0.3f, 0));
        form.Add(forms::Cylinder(0.32f, 0.16f, 10).Painted(dark), foot + glm::vec3(0, 0.62f, 0));
        // Old tyres keep ships off the wall.
        const glm::mat4 tyre = glm::rotate(glm::translate(glm::mat4(1), {0.34f, -0.7f, along}),
                                           glm::half_pi<float>(), {0, 0, 1});
        form.Add(forms::Cylinder(0.5f, 0.3f, 12).Painted(Shade(dark, 0.7f)), tyre);
    }
    const float direction = glm::degrees(std::atan2(way.x, way.y));
    SceneObject& edge = Stand(field, "QuayEdge", {(from + to) / 2.0f, direction}, std::move(form));
    Block(edge, {0.5f, 6, length}, GameDefine::WAll_02_LAYER);
    for (const glm::vec3 foot : bollards)
        BlockPart(edge, {0.5f, 0.7f, 0.5f}, foot, GameDefine::WAll_02_LAYER);
}

void Containers(Scene& field, Spot spot, int high, int first) {
    MeshData form;
    for (int i = 0; i < high; ++i)
        AddContainer(form, {i % 2 ? 0.15f : 0, float(i) * container.y, 0}, first + i * 2);
    Block(Stand(field, "Containers", spot, std::move(form)),
          {container.x, container.y * float(high), container.z});
}

void QuayCrane(Scene& field, Spot spot, Color color) {
    constexpr float gauge = 5, length = 6, height = 9.5f, reach = 15;
    const Color dark = Shade(color, 0.7f), white = ParseColor("#F2F2EE");
    MeshData form;
    // The object comes first, without a form, because `BlockPart` needs it in the loop below. The
    // last line moves the form into the mesh, so new parts must be added before it.
    SceneObject& crane = Stand(field, "Crane", spot, {});
    for (float x : {-length / 2, length / 2})
        for (float z : {-gauge / 2, gauge / 2}) {
            AddBox(form, {0.55f, height, 0.55f}, {x, 0, z}, color);
            AddBox(form, {1.5f, 0.6f, 0.9f}, {x, 0, z}, ParseColor("#3A4152"));
            // The legs alone are obstacles, which leaves a passage under the crane: 5 - 0.9 = 4.1
            // m between the feet in z and 6 - 1.5 = 4.5 m in x.
            BlockPart(crane, {1.5f, 5, 0.9f}, {x, 0, z});
        }
    for (float z : {-gauge / 2, gauge / 2}) {
        AddBox(form, {length + 0.6f, 0.6f, 0.5f}, {0, 4.6f, z}, dark);
        AddRod(form, {-length / 2, 5, z}, {length / 2, height, z}, 0.22f, dark);
    }
    for (float x : {-length / 2, length / 2})
        AddBox(form, {0.5f, 0.7f, gauge + 0.6f}, {x, height, 0}, color);
    // The crane's arm, which reaches over the ships
    for (float x : {-0.9f, 0.9f})
        AddBox(form, {0.4f, 0.8f, reach + 9}, {x, height + 0.7f, reach / 2 - 1.5f}, color);
    for (float z = -5; z < reach + 2; z += 2.5f)
        AddBox(form, {1.8f, 0.2f, 0.3f}, {0, height + 1, z}, dark);
    AddBox(form, {2.6f, 2.2f, 3}, {0, height + 1.4f, -3.6f}, white);
    for (float x : {-0.9f, 0.9f}) {
        AddRod(form, {x, height + 1, gauge / 2}, {0, height + 7, 0.8f}, 0.3f, color);
        AddRod(form, {x, height + 1, -gauge / 2}, {0, height + 7, 0.8f}, 0.3f, color);
        AddRod(form, {0, height + 7, 0.8f}, {x, height + 1.4f, reach - 1}, 0.1f, dark);
    }
    const float hook = reach - 5;
    AddBox(form, {1.7f, 1.6f, 1.8f}, {0, height - 1.2f, hook - 2.4f}, white);
    AddBox(form, {1.75f, 0.8f, 1.3f}, {0, height - 0.9f, hook - 1.9f}, window_glass);
    // The ropes end at 7.2 because the container below has its lower side at 4.6 and is 2.6 m
    // high. These numbers must change together.
    for (float x : {-1.2f, 1.2f})
        AddRod(form, {x * 0.6f, height + 0.7f, hook}, {x, 7.2f, hook}, 0.06f, dark);
    AddContainer(form, {0, 4.6f, hook}, 3);
    crane.GetRequired<MeshRenderer>().mesh = std::make_shared<Mesh>(std::move(form));
}

void CargoShip(Scene& field, Spot spot, Color color) {
    constexpr glm::vec3 size = {9, 5, 40};
    constexpr float deck = sea_level + size.y;
    MeshData form;
    AddHull(form, {size.x, 1.3f, size.z}, sea_level - 0.3f, ParseColor("#A8443C"));
    AddHull(form, {size.x, size.y - 1.3f, size.z}, sea_level + 1, color);
    AddHull(form, {size.x + 0.2f, 0.3f, size.z + 0.2f}, deck - 0.1f, window_frame);
    AddShipsHouse(form, {size.x - 1.6f, 7.5f, 5}, {0, deck, -size.z / 2 + 4});
    form.Add(forms::Cylinder(1, 3, 14).Painted(color), glm::vec3(0, deck + 9, -size.z / 2 + 3));
    form.Add(forms::Cylinder(1.04f, 0.8f, 14).Painted(window_frame),
             glm::vec3(0, deck + 9.4f, -size.z / 2 + 3));
    // Row 1 has two levels and the others have three, which makes 16 containers. They lie across
    // the ship in pairs, 2.5 m from centre to centre and 2.4 m wide, so 0.1 m stays free between
    // the two.
    int number = 0;
    for (int row = 0; row < 3; ++row)
        for (int level = 0; level < 3 - row % 2; ++level)
            for (float z : {-1.25f, 1.25f})
                AddContainer(form, {0, deck + 0.2f + container.y * float(level), float(row) * 6.2f - 7 + z},
                             number++);
    AddRod(form, {0, deck, size.z / 2 - 6}, {0, deck + 6, size.z / 2 - 6}, 0.25f, window_frame);
    // This obstacle is for the camera, which must not enter the ship. Players can't get here from the quay.
    BlockPart(Stand(field, "Ship", spot, std::move(form)), {size.x, size.y + 9, size.z}, {0, sea_level, 0});
}

void FishingBoat(Scene& field, Spot spot, Color color) {
    constexpr glm::vec3 size = {2.8f, 1.5f, 9};
    // This puts the deck at -0.2, a little below the quay's ground. The hull ends at -0.3, and the
    // coloured rim from -0.5 to -0.2 closes the step between them.
    constexpr float deck = sea_level + size.y - 0.2f;
    const Color wood = ParseColor("#C99A66");
    MeshData form;
    AddHull(form, size, sea_level - 0.3f, ParseColor("#F3F5F6"));
    AddHull(form, {size.x + 0.12f, 0.3f, size.z + 0.12f}, deck - 0.3f, color);
    AddHull(form, {size.x - 0.3f, 0.06f, size.z - 0.4f}, deck, DarkenedForGround(wood));
    AddShipsHouse(form, {1.7f, 1.9f, 2}, {0, deck, -0.8f});
    AddRod(form, {0, deck, 0.8f}, {0, deck + 4.2f, 0.8f}, 0.12f, wood);
    AddRod(form, {0, deck + 1.4f, 0.8f}, {0, deck + 3.4f, -3.6f}, 0.09f, wood);
    for (int crate = 0; crate < 3; ++crate)
        AddBox(form, {0.7f, 0.4f, 0.5f}, {-0.7f + 0.7f * float(crate), deck, -3}, Accent(crate + 1));
    BlockPart(Stand(field, "Boat", spot, std::move(form)), {size.x, size.y + 2, size.z}, {0, sea_level, 0});
}

void Lighthouse(Scene& field, glm::vec2 place) {
    const Color red = ParseColor("#D2483A"), white = ParseColor("#F7F5EF");
    MeshData form;
    form.Add(forms::Cylinder(2, 1, 20).Painted(ParseColor("#B9B2A4")), glm::vec3(0, 0.5f, 0));
    constexpr int bands = 5;
    // Each band ends with the radius that the next one starts with, so the wall has no steps. The
    // last band asks for the radius of a band 5, which is 0.9, to close the tower. The bands'
    // centres are 2.1 m apart, so the tower runs from 1 m, the top of the base, to 11.5 m.
    const auto radius = [](int band) { return 1.6f - 0.14f * float(band); };
    for (int band = 0; band < bands; ++band)
        form.Add(forms::Cylinder(radius(band), 2.1f, 20, radius(band + 1)).Painted(band % 2 ? red : white),
                 glm::vec3(0, 2.05f + 2.1f * float(band), 0));
    form.Add(forms::Cylinder(1.5f, 0.25f, 20).Painted(ParseColor("#3A4152")), glm::vec3(0, 11.6f, 0));
    form.Add(forms::Cylinder(0.7f, 1.5f, 12).Painted(ParseColor("#FFE9A8")), glm::vec3(0, 12.4f, 0));
    form.Add(forms::Cylinder(1, 1, 16, 0.1f).Painted(red), glm::vec3(0, 13.6f, 0));
    AddBox(form, {0.9f, 2, 0.2f}, {0, 0.9f, -1.55f}, ParseColor("#3E7FB0"));
    Block(Stand(field, "Lighthouse", {place}, std::move(form)), {4, 12, 4});
}

void Pallet(Scene& field, Spot spot, int kind) {
    const Color wood = ParseColor("#B98B58");
    MeshData form;
    AddBox(form, {1.5f, 0.16f, 1.5f}, {0, 0, 0}, wood);
    if (kind % 2) {
        for (glm::vec2 corner : {glm::vec2(-0.36f, -0.36f), {0.36f, -0.36f}, {-0.36f, 0.36f}, {0.36f, 0.36f}})
            form.Add(forms::Cylinder(0.33f, 1, 12).Painted(Accent(kind)),
                     glm::vec3(corner.x, 0.66f, corner.y));
    } else {
        // The remainders put crates 0 to 3 on the four corners. Crate 4 gets the corner of crate 0
        // again and is raised by 0.5, a crate's height, so it stands on top of it.
        for (int crate = 0; crate < 5; ++crate)
            AddBox(
                form, {0.66f, 0.5f, 0.66f},
                {crate % 2 ? 0.35f : -0.35f, 0.16f + (crate > 3 ? 0.5f : 0), crate % 4 > 1 ? 0.35f : -0.35f},
                Shade(wood, crate % 2 ? 1.12f : 0.94f));
    }
    Block(Stand(field, "Pallet", spot, std::move(form)), {1.5f, 1.2f, 1.5f});
}

}
