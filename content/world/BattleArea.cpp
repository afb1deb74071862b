#include "game/battle/flow/BattleArea.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Template.h"
#include "game/platform/GameDefine.h"

namespace solvane {
namespace {

constexpr float radius = 0.5f;
constexpr int sides = 64;
constexpr Color light = {0.45f, 0.8f, 1, 1};

// A band around the middle, from one height and radius to another, whose far edge is seen less or more.
MeshData Band(glm::vec2 from, glm::vec2 to, float from_alpha, float to_alpha) {
    MeshData band;
    for (int side = 0; side <= sides; ++side) {
        const float angle = glm::two_pi<float>() * float(side) / float(sides);
        for (auto [edge, alpha] : {std::pair(from, from_alpha), {to, to_alpha}}) {
            band.vertices.push_back({std::cos(angle) * edge.x, edge.y, std::sin(angle) * edge.x});
            band.colors.push_back(Faded(light, alpha));
        }
        const int a = 2 * side;
        if (side < sides) band.triangles.insert(band.triangles.end(), {a, a + 1, a + 3, a, a + 3, a + 2});
    }
    band.MakeNormals();
    return band;
}

// A curtain of light that stands on a line, which fades towards the middle.
void AddLight(SceneObject& effect) {
    auto shine = std::make_shared<Material>(Color(1), Material::Blend::Transparent);
    shine->lit = false;
    shine->doubleSided = true;
    MeshData form = Band({radius, 0}, {radius, 0.05f}, 0.55f, 0);
    form.Add(Band({radius - 0.006f, 0}, {radius, 0}, 0.95f, 0.95f));
    form.Add(Band({radius - 0.05f, 0}, {radius - 0.006f, 0}, 0, 0.4f));
    auto& curtain = effect.Add<MeshRenderer>();
    curtain.Set(std::move(form), shine);
    curtain.castsShadow = false;
}

// Sparks that rise from the line.
ParticleSystem& AddSparks(SceneObject& effect) {
    auto& line = effect.AddChild("Line").Add<SkinnedMeshRenderer>();
    line.SetMesh(std::make_shared<Mesh>(Band({radius, 0}, {radius, 0}, 0, 0)));
    auto& sparks = effect.AddChild("Sparks").Add<ParticleSystem>();
    sparks.shape = ParticleSystem::Shape::SkinnedMesh;
    sparks.skin = &line;
    sparks.loop = true;
    sparks.rate = 60;
    sparks.speed = {0, 0.1f};
    sparks.gravity = -0.08f;
    sparks.lifetime = {0.8f, 1.6f};
    sparks.size = {0.04f, 0.1f};
    sparks.colorOverLifetime = Gradient::Between(light, Faded(light, 0));
    return sparks;
}

}

static const AuthoredTemplate battleArea("Battle/BattleArea", [](SceneObject& root) {
    root.layer = Layers::Number(GameDefine::BATTLE_AREA_LAYER);
    // Its faces look inwards.
    MeshData form = forms::Cylinder(radius, 1, sides);
    std::ranges::reverse(form.triangles);
    auto& walls = root.Add<MeshCollider>();
    walls.vertices = std::move(form.vertices);
    walls.triangles = std::move(form.triangles);
    auto& middle = root.Add<SphereCollider>();
    middle.trigger = true;
    middle.radius = radius * 0.7f;

    auto& area = root.Add<BattleArea>();
    area.area_effect_obj = &root.AddChild("Effect");
    AddLight(*area.area_effect_obj);
    area.area_effect = &AddSparks(*area.area_effect_obj);
});

}
