#include "content/field/Field.h"

#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/field/free/FreeNPCGenerator.h"
#include "game/field/scene/FieldEvent.h"
#include "game/platform/GameDefine.h"
#include "game/world/DynamicObjectGenerator.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {
namespace {

void Put(SceneObject& object, Spot spot) {
    object.transform.SetPosition({spot.place.x, 0, spot.place.y});
    object.transform.SetRotation(FromDegrees({0, spot.direction, 0}));
}

// Forms bring their own colours, as they look in the sun, so that each thing is drawn at once.
SceneObject& Stand(Scene& field, std::string name, Spot spot, MeshData form) {
    SceneObject& thing = field.Add(std::move(name));
    Put(thing, spot);
    thing.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1.2f, 1.2f, 1.2f, 1)));
    return thing;
}

void Block(SceneObject& thing, glm::vec3 size, const char* layer = GameDefine::WAll_01_LAYER) {
    thing.layer = Layers::Number(layer);
    auto& body = thing.Add<BoxCollider>();
    body.size = size;
    body.center = {0, size.y / 2, 0};
}

glm::vec2 Middle(Area area) { return (area.from + area.to) / 2.0f; }

// With its lower side at that place.
void AddBox(MeshData& form, glm::vec3 size, glm::vec3 place, Color color) {
    form.Add(forms::Box(size).Painted(color), place + glm::vec3(0, size.y / 2, 0));
}

Color Shade(Color color, float light) { return {color.r * light, color.g * light, color.b * light, 1}; }

// The ground gets more light than whatever stands there.
Color OnGround(Color color) { return Shade(color, 0.57f); }

// The horizon

void FarAway(Scene& field, const char* name, glm::vec2 middle, MeshData form) {
    SceneObject& thing = Stand(field, name, {middle}, std::move(form));
    auto& look = thing.Need<MeshRenderer>();
    look.castsShadow = false;
    look.materials.front()->SetColor("_Color", Color(1));
    look.materials.front()->lit = false;
    look.materials.front()->doubleSided = true;
}

MeshData SkyDome() {
    constexpr float radius = 450;
    const Color horizon = ParseColor("#DCEFF8"), top = ParseColor("#5FA8E6");
    MeshData dome = forms::Sphere(radius, 32);
    for (glm::vec3 corner : dome.vertices) {
        const float height = std::sqrt(std::clamp(corner.y / radius, 0.0f, 1.0f));
        dome.colors.push_back(glm::mix(glm::vec4(horizon), glm::vec4(top), height));
    }
    return dome;
}

MeshData Clouds() {
    MeshData clouds;
    for (int cloud = 0; cloud < 11; ++cloud) {
        const float around = glm::radians(float(cloud) * 33 + 8);
        const glm::vec3 middle(280 * std::sin(around), 70 + float(cloud * 37 % 50), 280 * std::cos(around));
        for (int part = -1; part <= 1; ++part) {
            const glm::vec3 size(part == 0 ? 26 : 17, part == 0 ? 9 : 6, 12);
            const glm::vec3 aside(float(part) * 20 * std::cos(around), 0,
                                  -float(part) * 20 * std::sin(around));
            const glm::mat4 turned =
                glm::rotate(glm::translate(glm::mat4(1), middle + aside), around, {0, 1, 0});
            clouds.Add(forms::Sphere(1, 12).Painted(Color(0.97f, 0.98f, 1, 1)), glm::scale(turned, size));
        }
    }
    return clouds;
}

MeshData Hills() {
    MeshData hills;
    for (int hill = 0; hill < 18; ++hill) {
        const float around = glm::radians(float(hill) * 20), height = 34 + float(hill * 23 % 31);
        const Color color = hill % 2 ? ParseColor("#8DB5B0") : ParseColor("#9FC3C4");
        hills.Add(forms::Cylinder(75, height, 10, 14).Painted(color),
                  glm::vec3(330 * std::sin(around), height / 2 - 6, 330 * std::cos(around)));
    }
    return hills;
}

void Border(Scene& field, Area area) {
    const glm::vec2 size = area.to - area.from;
    for (int side = 0; side < 4; ++side) {
        const float length = side % 2 ? size.y : size.x, away = (side % 2 ? size.x : size.y) / 2;
        const float turn = glm::radians(float(side) * 90);
        SceneObject& end = field.Add("Border");
        Put(end, {Middle(area) + away * glm::vec2(std::sin(turn), std::cos(turn)), float(side) * 90});
        Block(end, {length, 8, 0.6f}, GameDefine::WAll_02_LAYER);
    }
}

// Houses

const Color glass = ParseColor("#5E7C99"), frame = ParseColor("#F4F1EA");

// One storey's, on a wall of that length whose middle stands before the matrix.
void AddWindows(MeshData& house, const glm::mat4& wall, float length, float height) {
    const int count = std::max(1, int(length / 2.5f));
    for (int i = 0; i < count; ++i) {
        const float aside = (float(i) + 0.5f - float(count) / 2) * length / float(count);
        const glm::mat4 place = glm::translate(wall, {aside, height, 0});
        house.Add(forms::Box({1.5f, 1.5f, 0.1f}).Painted(frame), place);
        house.Add(forms::Box({1.26f, 1.26f, 0.14f}).Painted(glass), place);
        house.Add(forms::Box({0.07f, 1.3f, 0.18f}).Painted(frame), place);
    }
}

void AddShopFront(MeshData& house, const HouseLook& look) {
    const float width = look.size.x, front = look.size.z / 2;
    AddBox(house, {width * 0.56f, 2.1f, 0.12f}, {-width * 0.16f, 0.35f, front}, frame);
    AddBox(house, {1.5f, 2.4f, 0.16f}, {width * 0.3f, 0, front}, Shade(look.accent, 0.6f));
    AddBox(house, {1.1f, 1.7f, 0.2f}, {width * 0.3f, 0.5f, front}, glass);
    constexpr int stripes = 10;
    const float stripe = width * 0.96f / stripes;
    const glm::mat4 slope =
        glm::rotate(glm::translate(glm::mat4(1), {0, 2.85f, front + 0.65f}), glm::radians(20.0f), {1, 0, 0});
    for (int i = 0; i < stripes; ++i)
        house.Add(forms::Box({stripe, 0.08f, 1.5f}).Painted(i % 2 ? frame : look.accent),
                  glm::translate(slope, {(float(i) + 0.5f - stripes / 2.0f) * stripe, 0, 0}));
    AddBox(house, {width * 0.8f, 0.8f, 0.2f}, {0, 3.25f, front + 0.05f}, look.accent);
    AddBox(house, {width * 0.7f, 0.5f, 0.26f}, {0, 3.4f, front + 0.05f}, frame);
    // A sign for those who come along the street.
    AddBox(house, {0.16f, 2, 0.75f}, {width / 2 - 0.5f, 4, front + 0.5f}, look.accent);
    AddBox(house, {0.2f, 1.7f, 0.5f}, {width / 2 - 0.5f, 4.15f, front + 0.5f}, frame);
}

// Its wares are lit at any time of day.
void LightShopWindow(SceneObject& house, glm::vec3 size) {
    SceneObject& window = house.AddChild("Window");
    window.transform.SetLocalPosition({-size.x * 0.16f, 1.4f, size.z / 2});
    const auto light = std::make_shared<Material>(ParseColor("#F3DDA6"));
    light->lit = false;
    window.Add<MeshRenderer>().Set(forms::Box({size.x * 0.53f, 1.85f, 0.18f}), light);
}

void AddRoof(MeshData& house, const HouseLook& look) {
    const auto [width, height, depth] = std::tuple(look.size.x, look.size.y, look.size.z);
    if (look.hasGable) {
        // Its ridge goes along the street.
        const glm::mat4 turned = glm::rotate(glm::translate(glm::mat4(1), {0, height + 1.1f, 0}),
                                             glm::half_pi<float>(), {0, 1, 0});
        house.Add(forms::Prism({depth + 1, 2.2f, width + 0.7f}).Painted(look.roof), turned);
    } else {
        AddBox(house, {width + 0.3f, 0.6f, depth + 0.3f}, {0, height, 0}, look.roof);
        AddBox(house, {2, 1.3f, 1.6f}, {width / 5, height + 0.6f, -depth / 5}, Shade(look.wall, 0.85f));
    }
}

HouseLook VariedLook(int number, bool is_shop) {
    constexpr const char* walls[] = {"#EFE3CF", "#CBD8E2", "#E9C9B4", "#F2F0EB", "#D2E2D6", "#E3CB9B"};
    constexpr const char* roofs[] = {"#5B6478", "#B0654C", "#44557C", "#6E7F6A"};
    constexpr const char* accents[] = {"#D9534F", "#2F7FB8", "#3E9B6E", "#E0922F", "#8A5CB8"};
    HouseLook look;
    look.wall = ParseColor(walls[number * 5 % std::size(walls)]);
    look.roof = ParseColor(roofs[number * 3 % std::size(roofs)]);
    look.accent = ParseColor(accents[number * 2 % std::size(accents)]);
    look.size.y = number % 3 == 1 ? 9.4f : 6.4f;
    look.hasGable = number % 3 != 1;
    look.isShop = is_shop;
    return look;
}

}

void Surroundings(Scene& field, Area area) {
    SceneObject& sun = field.Add("Sun");
    sun.transform.SetRotation(LookRotation({-0.4f, -1, 0.35f}));
    auto& light = sun.Add<Light>();
    light.color = ParseColor("#FFF4E0");
    light.intensity = 0.9f;
    FarAway(field, "Sky", Middle(area), SkyDome());
    FarAway(field, "Clouds", Middle(area), Clouds());
    FarAway(field, "Hills", Middle(area), Hills());
    MeshData plain;
    plain.Add(forms::Plane({900, 900}).Painted(OnGround(ParseColor("#A8BF98"))), glm::vec3(0, -0.3f, 0));
    Stand(field, "Plain", {Middle(area)}, std::move(plain));
    Border(field, area);
    field.Add("NavMesh").Add<NavMesh>().layers =
        Layers::Mask({GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER, GameDefine::WAll_02_LAYER});
}

void Ground(Scene& field, FloorKind kind, Area area) {
    static const std::map<FloorKind, std::pair<const char*, Color>> kinds = {
        {FloorKind::Stone, {"Stone", ParseColor("#C9C3B8")}},
        {FloorKind::Wood, {"Wood", ParseColor("#B08A62")}},
        {FloorKind::Grass, {"Grass", ParseColor("#8DB86A")}}};
    const auto& [name, color] = kinds.at(kind);
    const glm::vec2 size = area.to - area.from;
    const glm::ivec2 count = glm::max(glm::ivec2(glm::round(size / 3.0f)), 1);
    const glm::vec2 tile = size / glm::vec2(count);
    MeshData tiles;
    for (int x = 0; x < count.x; ++x)
        for (int z = 0; z < count.y; ++z) {
            // No two neighbours look the same.
            const float light = 0.96f + 0.02f * float((x * 7 + z * 5 + x * z) % 4);
            tiles.Add(forms::Plane(tile).Painted(OnGround(Shade(color, light))),
                      glm::vec3((float(x) + 0.5f) * tile.x - size.x / 2, 0,
                                (float(z) + 0.5f) * tile.y - size.y / 2));
        }
    SceneObject& ground = Stand(field, name, {Middle(area)}, std::move(tiles));
    ground.tag = name;
    ground.layer = Layers::Number(GameDefine::BG_LAYER);
    auto& body = ground.Add<BoxCollider>();
    body.size = {size.x, 1, size.y};
    body.center = {0, -0.5f, 0};
}

// So much higher than the last one.
static constexpr float pavingStep = 0.012f;

void Paving(Scene& field, Area area, Color color, int layer) {
    MeshData form;
    form.Add(forms::Plane(area.to - area.from).Painted(OnGround(color)),
             glm::vec3(0, pavingStep * float(layer), 0));
    Stand(field, "Paving", {Middle(area)}, std::move(form)).Need<MeshRenderer>().castsShadow = false;
}

void RoundPaving(Scene& field, glm::vec2 middle, float radius, Color color, int layer) {
    MeshData form;
    form.Add(forms::Cylinder(radius, 0.01f, 48).Painted(OnGround(color)),
             glm::vec3(0, pavingStep * float(layer) - 0.005f, 0));
    Stand(field, "Paving", {middle}, std::move(form)).Need<MeshRenderer>().castsShadow = false;
}

void Wall(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color) {
    const glm::vec2 way = to - from;
    const float length = glm::length(way), thickness = 0.4f;
    MeshData form;
    AddBox(form, {thickness, height, length}, {0, 0, 0}, color);
    AddBox(form, {thickness + 0.14f, 0.14f, length}, {0, height, 0}, Shade(color, 0.8f));
    const float direction = glm::degrees(std::atan2(way.x, way.y));
    Block(Stand(field, "Wall", {(from + to) / 2.0f, direction}, std::move(form)),
          {thickness, height, length});
}

void House(Scene& field, Spot spot, const HouseLook& look) {
    const glm::vec3 size = look.size;
    MeshData form;
    AddBox(form, size, {0, 0, 0}, look.wall);
    AddBox(form, {size.x + 0.12f, 0.35f, size.z + 0.12f}, {0, 0, 0}, Shade(look.wall, 0.7f));
    AddRoof(form, look);
    for (int side = 0; side < 4; ++side) {
        const float length = side % 2 ? size.z : size.x, away = (side % 2 ? size.x : size.z) / 2;
        const glm::mat4 turned = glm::rotate(glm::mat4(1), float(side) * glm::half_pi<float>(), {0, 1, 0});
        const glm::mat4 wall = glm::translate(turned, {0, 0, away});
        const bool isShopFront = side == 0 && look.isShop;
        for (float height = isShopFront ? 5.2f : 1.8f; height + 1 < size.y; height += 3.2f)
            AddWindows(form, wall, length - 1, height);
    }
    if (look.isShop) AddShopFront(form, look);
    SceneObject& house = Stand(field, "House", spot, std::move(form));
    Block(house, size);
    if (look.isShop) LightShopWindow(house, size);
}

void Houses(Scene& field, glm::vec2 from, glm::vec2 to, float direction, bool are_shops) {
    constexpr float distance = 9;
    const int count = 1 + int(std::round(glm::distance(from, to) / distance));
    // Rows differ as well.
    const int first = int(std::abs(from.x) + std::abs(from.y) * 3 + direction / 30);
    for (int i = 0; i < count; ++i) {
        const glm::vec2 place = glm::mix(from, to, count == 1 ? 0 : float(i) / float(count - 1));
        House(field, {place, direction}, VariedLook(first + i, are_shops));
    }
}

void CherryTree(Scene& field, glm::vec2 place) {
    constexpr const char* blossoms[] = {"#F7BFCE", "#FAD3DC", "#F0A8BD", "#F9C8D4"};
    constexpr glm::vec4 crowns[] = {
        {0, 3.7f, 0, 1.5f}, {1.1f, 3.2f, 0.4f, 1.1f}, {-0.9f, 3.3f, 0.7f, 1.15f}, {-0.1f, 3.1f, -1.1f, 1.1f}};
    MeshData form;
    form.Add(forms::Cylinder(0.24f, 2.8f, 8, 0.15f).Painted(ParseColor("#6B4A3C")), glm::vec3(0, 1.4f, 0));
    for (size_t i = 0; i < std::size(crowns); ++i)
        form.Add(forms::Sphere(crowns[i].w, 12).Painted(Shade(ParseColor(blossoms[i]), 0.85f)),
                 glm::vec3(crowns[i]));
    // Each stands in a way of its own.
    Block(Stand(field, "Tree", {place, place.x * 40 + place.y * 25}, std::move(form)), {0.6f, 3, 0.6f});
}

void StreetLamp(Scene& field, Spot spot) {
    const Color metal = ParseColor("#46506B");
    MeshData form;
    form.Add(forms::Cylinder(0.09f, 4.2f, 8, 0.06f).Painted(metal), glm::vec3(0, 2.1f, 0));
    form.Add(forms::Cylinder(0.18f, 0.3f, 8).Painted(metal), glm::vec3(0, 0.15f, 0));
    AddBox(form, {0.08f, 0.08f, 0.9f}, {0, 4.1f, 0.4f}, metal);
    AddBox(form, {0.3f, 0.12f, 0.6f}, {0, 3.98f, 0.75f}, ParseColor("#FFF3CE"));
    Block(Stand(field, "Lamp", spot, std::move(form)), {0.3f, 4, 0.3f});
}

void Bench(Scene& field, Spot spot) {
    const Color wood = ParseColor("#A9774B"), metal = ParseColor("#46506B");
    MeshData form;
    AddBox(form, {1.9f, 0.08f, 0.5f}, {0, 0.42f, 0}, wood);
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
    for (int can = 0; can < 10; ++can)
        AddBox(form, {0.11f, 0.24f, 0.1f},
               {-0.32f + 0.16f * float(can % 5), can < 5 ? 1.38f : 1.0f, size.z / 2},
               VariedLook(can, false).accent);
    AddBox(form, {0.6f, 0.2f, 0.06f}, {0, 0.3f, size.z / 2}, ParseColor("#2E3550"));
    Block(Stand(field, "VendingMachine", spot, std::move(form)), size);
}

void Gate(Scene& field, Spot spot, float width, Color color) {
    MeshData beams;
    AddBox(beams, {width + 1.8f, 0.5f, 0.6f}, {0, 5.3f, 0}, color);
    AddBox(beams, {width + 2.4f, 0.18f, 0.8f}, {0, 5.8f, 0}, ParseColor("#2E3550"));
    AddBox(beams, {width + 0.4f, 0.34f, 0.4f}, {0, 4.4f, 0}, color);
    AddBox(beams, {1, 0.9f, 0.5f}, {0, 4.5f, 0}, ParseColor("#2E3550"));
    Stand(field, "Gate", spot, std::move(beams));
    const float turn = glm::radians(spot.direction);
    for (float side : {-0.5f, 0.5f}) {
        MeshData pillar;
        pillar.Add(forms::Cylinder(0.3f, 5.4f, 12, 0.25f).Painted(color), glm::vec3(0, 2.7f, 0));
        const glm::vec2 aside = side * width * glm::vec2(std::cos(turn), -std::sin(turn));
        Block(Stand(field, "Pillar", {spot.place + aside, spot.direction}, std::move(pillar)),
              {0.6f, 5, 0.6f});
    }
}

// What happens there

void Start(FieldEvent& field, Spot spot) {
    SceneObject& marker = field.object().AddChild("Start");
    Put(marker, spot);
    field.start_position_list.push_back(&marker.Add<PlayerStartEventObject>());
}

void Music(FieldEvent& field, std::string acb_address, std::string cue_name) {
    auto& source = field.object().AddChild("MapBGM").Add<SoundSource>();
    field.field_sound_list.push_back({&source, std::move(acb_address), std::move(cue_name)});
}

void Crowd(FieldEvent& field, int background_npc_id) { field.background_npc_id = background_npc_id; }

void Way(FieldEvent& field, std::vector<glm::vec2> points) {
    // Of their side from the middle, and from a corner to where they walk straight on again.
    constexpr float aside = 0.45f, bend = 3;
    for (int direction = 0; direction < 2; ++direction) {
        RoutePoint route;
        // They have vanished before they get to the end.
        route.point_radius = 0.9f;
        const auto add = [&](glm::vec2 place) { route.route_point_list.push_back({place.x, 0, place.y}); };
        glm::vec2 before(0);
        for (size_t i = 0; i + 1 < points.size(); ++i) {
            const glm::vec2 ahead = glm::normalize(points[i + 1] - points[i]);
            const glm::vec2 left(-ahead.y, ahead.x);
            if (i == 0) before = left;
            const glm::vec2 place = points[i] + aside * (left + before) / (1 + glm::dot(left, before));
            add(place);
            if (i > 0 && glm::distance(points[i], points[i + 1]) > 2 * bend) add(place + bend * ahead);
            if (i + 2 == points.size()) add(points[i + 1] + aside * left);
            before = left;
        }
        field.route_point_list.push_back(std::move(route));
        std::ranges::reverse(points);
    }
}

void Bystander(FieldEvent& field, Spot spot, std::string motion) {
    field.mob_stand_list.push_back({{spot.place.x, 0, spot.place.y}, spot.direction, std::move(motion)});
}

void Talkers(FieldEvent& field, Spot middle) {
    const float turn = glm::radians(middle.direction);
    const glm::vec2 aside = 0.5f * glm::vec2(std::sin(turn), std::cos(turn));
    Bystander(field, {middle.place - aside, middle.direction}, "Talk");
    Bystander(field, {middle.place + aside, middle.direction + 180}, "Listen");
}

// Makes its objects as soon as the player is so near.
template <class Generator>
static Generator& Place(SceneObject& root, const char* name, Spot spot, float reach) {
    SceneObject& place = root.AddChild(name);
    Put(place, spot);
    auto& volume = place.Add<SphereCollider>();
    volume.trigger = true;
    volume.radius = reach;
    return place.Add<Generator>();
}

// Nobody sees them appear.
static constexpr float beyondSight = 60;

void Acquaintance(SceneObject& root, int free_npc_group_id, Spot spot) {
    Place<FreeNPCGenerator>(root, "Acquaintance", spot, beyondSight).freeNpcGroupId = free_npc_group_id;
}

void Enemies(SceneObject& root, int generate_id, Spot spot, bool belongs_to_quest) {
    // In spread order around the place.
    constexpr int positions = 1;
    auto& generator = Place<DynamicObjectGenerator>(root, "Enemies", spot, beyondSight);
    generator.generated_id = generate_id;
    generator.pos_group_id = positions;
    generator.belongs_to_quest = belongs_to_quest;
}

}
