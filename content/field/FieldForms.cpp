#include "content/field/FieldForms.h"

#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"

#include <glm/ext/matrix_transform.hpp>
#include <glm/gtx/quaternion.hpp>

namespace solvane::parts {

void Put(SceneObject& object, Spot spot) {
    object.transform.SetPosition({spot.place.x, 0, spot.place.y});
    object.transform.SetRotation(FromDegrees({0, spot.direction, 0}));
}

SceneObject& Stand(Scene& field, std::string name, Spot spot, MeshData form) {
    SceneObject& thing = field.Add(std::move(name));
    Put(thing, spot);
    thing.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1.2f, 1.2f, 1.2f, 1)));
    return thing;
}

void Block(SceneObject& thing, glm::vec3 size, const char* layer) {
    thing.layer = Layers::Number(layer);
    auto& body = thing.Add<BoxCollider>();
    body.size = size;
    body.center = {0, size.y / 2, 0};
}

SceneObject& BlockPart(SceneObject& thing, glm::vec3 size, glm::vec3 place, const char* layer) {
    SceneObject& part = thing.AddChild("Part");
    part.transform.SetLocalPosition(place);
    Block(part, size, layer);
    return part;
}

void AddBox(MeshData& form, glm::vec3 size, glm::vec3 place, Color color) {
    form.Add(forms::Box(size).Painted(color), place + glm::vec3(0, size.y / 2, 0));
}

void AddRod(MeshData& form, glm::vec3 from, glm::vec3 to, float thickness, Color color) {
    const glm::vec3 way = to - from;
    const float length = glm::length(way);
    const glm::mat4 middle = glm::translate(glm::mat4(1), (from + to) / 2.0f);
    form.Add(forms::Box({thickness, length, thickness}).Painted(color),
             middle * glm::mat4_cast(glm::rotation(glm::vec3(0, 1, 0), way / length)));
}

void AddWindows(MeshData& house, const glm::mat4& wall, float length, float height) {
    const int count = std::max(1, int(length / 2.5f));
    for (int i = 0; i < count; ++i) {
        const float aside = (float(i) + 0.5f - float(count) / 2) * length / float(count);
        const glm::mat4 place = glm::translate(wall, {aside, height, 0});
        house.Add(forms::Box({1.5f, 1.5f, 0.1f}).Painted(window_frame), place);
        house.Add(forms::Box({1.26f, 1.26f, 0.14f}).Painted(window_glass), place);
        house.Add(forms::Box({0.07f, 1.3f, 0.18f}).Painted(window_frame), place);
    }
}

Color Shade(Color color, float light) { return {color.r * light, color.g * light, color.b * light, 1}; }

Color OnGround(Color color) { return Shade(color, 0.57f); }

Color Accent(int number) {
    constexpr const char* colors[] = {"#D9534F", "#2F7FB8", "#3E9B6E", "#E0922F", "#8A5CB8"};
    return ParseColor(colors[size_t(std::abs(number)) % std::size(colors)]);
}

}
