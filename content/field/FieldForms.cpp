/*
 * Builds the shapes of a field's things out of coloured boxes, rods and discs. AddBox, AddRod,
 * AddWindows and AddDisc append painted pieces to a MeshData, so a thing of many parts can be one
 * mesh, which Stand puts on a scene object at ground height. Collision is separate from looks:
 * Block and BlockPart give the object box colliders. Glowing parts and writing become child
 * objects with materials of their own: Glow shows the discs of AddGlow, and Lettering draws its
 * letters into a picture, collects their squares in Write and attaches them in PutOn.
 */
#include "content/field/FieldForms.h"

#include "engine/physics/Physics.h"
#include "engine/render/DrawList.h"
#include "engine/render/Renderer.h"

#include <glm/ext/matrix_transform.hpp>
#include <glm/gtx/quaternion.hpp>

namespace solvane::parts {

// The place's second value becomes z, so +z is south, and a thing's front must be modelled towards
// +z.
void Put(SceneObject& object, Spot spot) {
    object.transform.SetPosition({spot.place.x, 0, spot.place.y});
    object.transform.SetRotation(FromDegrees({0, spot.direction, 0}));
}

SceneObject& Stand(Scene& field, std::string name, Spot spot, MeshData form) {
    SceneObject& thing = field.Add(std::move(name));
    Put(thing, spot);
    // Must come before the next line, which moves `form` away.
    LightWindows(field, thing, form);
    thing.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1.2f, 1.2f, 1.2f, 1)));
    return thing;
}

void Block(SceneObject& thing, glm::vec3 size, const char* layer) {
    thing.layer = Layers::Number(layer);
    auto& body = thing.Add<BoxCollider>();
    body.size = size;
    // Lifts the box by half its height, so that it stands on the object's origin instead of being
    // sunk into it.
    body.center = {0, size.y / 2, 0};
}

// Block sets the layer of a whole object, so a separate child lets one thing have several boxes on
// different layers. `place` is the middle of the box's underside.
SceneObject& BlockPart(SceneObject& thing, glm::vec3 size, glm::vec3 place, const char* layer) {
    SceneObject& part = thing.AddChild("Part");
    part.transform.SetLocalPosition(place);
    Block(part, size, layer);
    return part;
}

void AddFadeTrigger(SceneObject& thing, glm::vec3 size, glm::vec3 place) {
    BlockPart(thing, size, place).GetRequired<BoxCollider>().trigger = true;
}

// `place` is the middle of the underside: a box 2 high placed at y = 1 reaches from 1 to 3.
void AddBox(MeshData& form, glm::vec3 size, glm::vec3 place, Color color) {
    form.Add(forms::Box(size).Painted(color), place + glm::vec3(0, size.y / 2, 0));
}

// Turns an upright box from the y axis towards `to` and centres it between the ends. The ends must
// differ, because the direction is divided by the length.
void AddRod(MeshData& form, glm::vec3 from, glm::vec3 to, float thickness, Color color) {
    const glm::vec3 way = to - from;
    const float length = glm::length(way);
    const glm::mat4 middle = glm::translate(glm::mat4(1), (from + to) / 2.0f);
    form.Add(forms::Box({thickness, length, thickness}).Painted(color),
             middle * glm::mat4_cast(glm::rotation(glm::vec3(0, 1, 0), way / length)));
}

void AddWindows(MeshData& house, const glm::mat4& wall, float length, float height) {
    // A wall of 8 metres gets int(3.2) = 3 windows, with their middles at -2.67, 0 and 2.67. Even
    // a very short wall gets one.
    const int count = std::max(1, int(length / 2.5f));
    for (int i = 0; i < count; ++i) {
        const float aside = (float(i) + 0.5f - float(count) / 2) * length / float(count);
        const glm::mat4 place = glm::translate(wall, {aside, height, 0});
        house.Add(forms::Box({1.5f, 1.5f, 0.1f}).Painted(window_frame), place);
        // Each layer is deeper than the one before, so the glass stands out from the frame and the
        // bar from the glass, and no two front faces coincide.
        house.Add(forms::Box({1.26f, 1.26f, 0.14f}).Painted(window_glass), place);
        house.Add(forms::Box({0.07f, 1.3f, 0.18f}).Painted(window_frame), place);
    }
}

// Returns a disc that faces upwards. Its colour changes from `middle` to `edge`.
static MeshData Disc(float radius, int sides, Color middle, Color edge) {
    MeshData disc;
    disc.vertices.push_back(glm::vec3(0));
    disc.colors.push_back(middle);
    // The last round repeats the first edge point, which closes the circle. The middle is vertex
    // 0, so the point of `side` is vertex side + 1, and each triangle joins it to the point
    // before.
    for (int side = 0; side <= sides; ++side) {
        const float turn = glm::two_pi<float>() * float(side) / float(sides);
        disc.vertices.push_back(radius * glm::vec3(std::sin(turn), 0, std::cos(turn)));
        disc.colors.push_back(edge);
        if (side > 0) disc.triangles.insert(disc.triangles.end(), {0, side, side + 1});
    }
    return disc;
}

void AddDisc(MeshData& form, glm::vec3 middle, float radius, Color color) {
    form.Add(Disc(radius, 48, color, color), middle);
}

// Tilts the disc to face +z. Its edge is black, which adds nothing under Glow's additive blending,
// so the light fades out without a visible rim.
void AddGlow(MeshData& form, glm::vec3 middle, float radius, Color color) {
    const glm::mat4 place = glm::translate(glm::mat4(1), middle);
    form.Add(Disc(radius, 28, color, {0, 0, 0, 1}), glm::rotate(place, glm::half_pi<float>(), {1, 0, 0}));
}

MeshRenderer& Glow(SceneObject& root, const char* name, MeshData light) {
    auto& look = root.AddChild(name).Add<MeshRenderer>();
    const auto material = std::make_shared<Material>(Color(1), Material::Blend::Additive);
    material->lit = false;
    material->doubleSided = true;
    look.Set(std::move(light), material);
    look.castsShadow = false;
    return look;
}

Lettering::Lettering(const char* text, Color board, Color ink) {
    constexpr float size = 96;
    const std::u32string letters = Decode(text);
    count_ = int(letters.size());
    // One square cell per character, side by side: two characters give a picture of 192 by 96
    // pixels.
    const auto picture = Picture::Target(glm::vec2(float(count_) * size, size));
    DrawList list;
    list.AddBox({{0, 0}, glm::vec2(picture->Size())}, {.color = board});
    for (int i = 0; i < count_; ++i)
        list.AddGlyph({(float(i) + 0.05f) * size, size * 0.83f},
                      Font::Get(letters[size_t(i)], int(size * 0.9f), FontWeight::Bold), ink);
    list.Draw(*picture);
    letters_ = picture;
}

// Can be called repeatedly before PutOn, for example for both sides of a sign. `step` leads from
// one letter to the next, so a negative y writes downwards.
void Lettering::Write(glm::vec3 point, float direction, float before, float size, glm::vec2 step) {
    const glm::mat4 board =
        glm::rotate(glm::translate(glm::mat4(1), point), glm::radians(direction), {0, 1, 0});
    // Turns the flat letters upright, and reverses their x axis, because the board's x axis runs to the left
    // when seen from the front.
    const glm::mat4 upright(glm::mat3(-1, 0, 0, 0, 0, 1, 0, 1, 0));
    for (int i = 0; i < count_; ++i) {
        MeshData letter = forms::Plane({size, size});
        // Narrows the square's picture section to its own cell: letter 1 of 4 uses 0.25 to 0.5.
        for (glm::vec2& corner : letter.uv)
            corner.x = (corner.x + float(i)) / float(count_);
        // Centres the text on `point`: four letters lie at -1.5, -0.5, 0.5 and 1.5 steps.
        const glm::vec2 place = (float(i) - float(count_ - 1) / 2) * step;
        form_.Add(letter, glm::translate(board, {-place.x, place.y, before}) * upright);
    }
}

// Ends the use of this Lettering, as the collected squares are moved into the new child.
void Lettering::PutOn(SceneObject& thing) && {
    const auto look = std::make_shared<Material>(Color(1.2f, 1.2f, 1.2f, 1));
    look->SetPicture("_MainTex", letters_);
    thing.AddChild("Lettering").Add<MeshRenderer>().Set(std::move(form_), look);
}

Color Shade(Color color, float light) { return {color.r * light, color.g * light, color.b * light, 1}; }

Color DarkenedForGround(Color color) { return Shade(color, 0.57f); }

// Wraps around after the last colour, so 5 gives the same as 0. The sign is ignored: -1 gives the
// same as 1.
Color Accent(int number) {
    constexpr const char* colors[] = {"#D9534F", "#2F7FB8", "#3E9B6E", "#E0922F", "#8A5CB8"};
    return ParseColor(colors[size_t(std::abs(number)) % std::size(colors)]);
}

}
