#include "game/battle/flow/BattleArea.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Template.h"
#include "game/platform/GameDefine.h"

namespace solvane {
namespace {

constexpr float area_radius = 0.5f;
constexpr int area_sides = 96;
constexpr Color light = {0.55f, 0.83f, 1, 1};

// A surface between the circles `from` and `to`. In both, x is the circle's radius and y the circle's height.
MeshData Band(glm::vec2 from, glm::vec2 to, Color from_color, Color to_color) {
    MeshData band;
    for (int side = 0; side <= area_sides; ++side) {
        const float angle = glm::two_pi<float>() * float(side) / float(area_sides);
        for (auto [edge, color] : {std::pair(from, from_color), {to, to_color}}) {
            band.vertices.push_back({std::cos(angle) * edge.x, edge.y, std::sin(angle) * edge.x});
            band.colors.push_back(color);
        }
        const int a = 2 * side;
        if (side < area_sides)
            band.triangles.insert(band.triangles.end(), {a, a + 1, a + 3, a, a + 3, a + 2});
    }
    band.MakeNormals();
    return band;
}

// Marks the edge of the battle area by a thin line with a faint glow on its inner side. Both lie flat on the
// ground, so they never hide fighters.
void AddLight(SceneObject& effect) {
    constexpr float line = 0.0025f, glow = 0.03f;
    auto shine = std::make_shared<Material>(Color(1), Material::Blend::Transparent);
    shine->lit = false;
    shine->doubleSided = true;
    MeshData form =
        Band({area_radius - glow, 0}, {area_radius - line, 0}, Faded(light, 0), Faded(light, 0.25f));
    form.Add(Band({area_radius - line, 0}, {area_radius, 0}, Faded(light, 0.8f), Faded(light, 0.8f)));
    auto& bound = effect.Add<MeshRenderer>();
    bound.Set(std::move(form), shine);
    bound.castsShadow = false;
}

// Adds sparks that rise from the edge of the battle area.
ParticleSystem& AddSparks(SceneObject& effect) {
    auto& line = effect.AddChild("Line").Add<SkinnedMeshRenderer>();
    line.SetMesh(std::make_shared<Mesh>(Band({area_radius, 0}, {area_radius, 0}, light, light)));
    auto& sparks = effect.AddChild("Sparks").Add<ParticleSystem>();
    sparks.shape = ParticleSystem::Shape::SkinnedMesh;
    sparks.skin = &line;
    sparks.loop = true;
    sparks.rate = 60;
    sparks.speed = {0, 0.1f};
    sparks.gravity = -0.08f;
    sparks.lifetime = {0.5f, 1};
    sparks.size = {0.03f, 0.06f};
    sparks.colorOverLifetime = Gradient::Between(light, Faded(light, 0));
    return sparks;
}

}

static const AuthoredTemplate battleArea("Battle/BattleArea", [](SceneObject& root) {
    root.layer = Layers::Number(GameDefine::BATTLE_AREA_LAYER);
    // The triangles face inwards, where the fighters are.
    MeshData form = forms::Cylinder(area_radius, 1, area_sides);
    std::ranges::reverse(form.triangles);
    auto& walls = root.Add<MeshCollider>();
    walls.vertices = std::move(form.vertices);
    walls.triangles = std::move(form.triangles);
    auto& middle = root.Add<SphereCollider>();
    middle.trigger = true;
    middle.radius = area_radius * 0.7f;

    auto& area = root.Add<BattleArea>();
    area.area_effect_obj = &root.AddChild("Effect");
    AddLight(*area.area_effect_obj);
    area.area_effect = &AddSparks(*area.area_effect_obj);
});

}
