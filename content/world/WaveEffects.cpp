/*
 * Registers two water effects that share their colours and the way their drops are emitted. A
 * ring-shaped mesh is built first and given to a renderer, and a particle system below that
 * renderer uses the mesh as its starting shape. The mark adds flat discs and loops its spray,
 * while the wave throws its drops outwards once.
 */
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/world/ParticleComponent.h"

// The effects of the skill BigWave: WaveMark shows how far the wave will reach, and BigWave is the water.
namespace solvane {
namespace {

constexpr float wave_reach = 3;
constexpr Color water = {0.2f, 0.62f, 1, 1}, foam = {0.88f, 0.97f, 1, 1};

// Rings of vertices around the first vertex. Particles that start from the rings fly away from that vertex.
MeshData WaveRings(float radius, std::initializer_list<float> heights) {
    constexpr int drops = 48;
    MeshData rings;
    rings.vertices.push_back({0, 0, 0});
    for (const float height : heights)
        for (int drop = 0; drop < drops; ++drop) {
            // The 48 drops are 7.5° apart. The last one is at 352.5°, so no vertex repeats the
            // first.
            const float angle = glm::two_pi<float>() * float(drop) / drops;
            rings.vertices.push_back({std::cos(angle) * radius, height, std::sin(angle) * radius});
        }
    // Must follow the loops, because it needs one colour for each vertex.
    rings.colors.assign(rings.vertices.size(), water);
    rings.triangles = {0, 1, 2};
    rings.MakeNormals();
    return rings;
}

ParticleSystem& Water(SceneObject& root, const char* name, MeshData from) {
    auto& source = root.AddChild(name).Add<SkinnedMeshRenderer>();
    source.SetMesh(std::make_shared<Mesh>(std::move(from)));
    auto& spray = source.object().AddChild("Spray").Add<ParticleSystem>();
    spray.shape = ParticleSystem::Shape::SkinnedMesh;
    spray.skin = &source;
    spray.colorOverLifetime = Gradient::Between(foam, Faded(water, 0));
    return spray;
}

const AuthoredTemplate waveMark("Effect/Battle/WaveMark", [](SceneObject& root) {
    auto shine = std::make_shared<Material>(Color(1), Material::Blend::Transparent);
    shine->lit = false;
    shine->doubleSided = true;
    MeshData form;
    // Each smaller disc lies 0.01 above the one before, so their surfaces don't coincide. The
    // water discs leave rims of foam uncovered that are 0.12 and 0.06 wide.
    for (const auto& [radius, height, color] : {std::tuple(wave_reach, 0.03f, foam),
                                                {wave_reach - 0.12f, 0.04f, water},
                                                {wave_reach * 0.66f, 0.05f, foam},
                                                {wave_reach * 0.66f - 0.06f, 0.06f, water}})
        form.Add(forms::Cylinder(radius, 0.002f, 64).Painted(Faded(color, 0.4f)), glm::vec3(0, height, 0));
    auto& mark = root.Add<MeshRenderer>();
    mark.Set(std::move(form), shine);
    mark.castsShadow = false;
    auto& edge = Water(root, "Edge", WaveRings(wave_reach, {0.05f}));
    edge.loop = true;
    edge.rate = 120;
    edge.speed = {0, 0.1f};
    edge.gravity = -0.15f;
    edge.lifetime = {0.3f, 0.6f};
    edge.size = {0.08f, 0.18f};
    root.Add<ParticleComponent>().Reset();
});

const AuthoredTemplate bigWave("Effect/Battle/BigWave", [](SceneObject& root) {
    // The higher a ring, the steeper its drops fly: about 4° at height 0.05 and 36° at 0.5, seen
    // from the centre.
    auto& wave = Water(root, "Wave", WaveRings(0.7f, {0.05f, 0.15f, 0.3f, 0.5f}));
    wave.duration = 0.15f;
    wave.burst = 320;
    wave.rate = 900;
    // Drops cover between 4.5 × 0.4 = 1.8 and 6 × 0.6 = 3.6 from their ring, so change speed and
    // lifetime together with wave_reach.
    wave.speed = {4.5f, 6};
    wave.gravity = 0.5f;
    wave.lifetime = {0.4f, 0.6f};
    wave.size = {0.3f, 0.7f};
    auto& effect = root.Add<ParticleComponent>();
    effect.Reset();
    // Don't hide the effect automatically when its skill ends: the wave's drops are still flying then.
    effect.manual_hidden = true;
});

}
}
