/*
 * Tests the visual effects that are attached to characters. The first test follows a material that
 * an effect adds to a character's mesh: when it is added, when it is shared and when it is removed
 * again. The second one swaps the colour gradients of an effect's particle systems and restores
 * them. BuildAura supplies the effect for the first test, and the number of materials on the coat
 * shows what happened.
 */
#include "engine/Engine.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "game/world/ParticleComponent.h"
#include "game/world/PawnObject.h"

using namespace solvane;

namespace {

std::shared_ptr<Material> Coloured(const char* name) {
    auto material = std::make_shared<Material>();
    material->name = name;
    return material;
}

// Builds the child completely before the ParticleComponent is added and reset. The test reads the
// child through `attach_particles`, which nothing here fills by hand.
void BuildAura(SceneObject& effect, AttachParticleMesh::PartsType part) {
    SceneObject& object = effect.AddChild("Aura");
    auto& system = object.Add<ParticleSystem>();
    system.shape = ParticleSystem::Shape::Ball;
    // Particles live 0.1 seconds and the system emits for 0.5, so the effect is over well within
    // the second that the test steps through.
    system.lifetime = {0.1f, 0.1f};
    system.duration = 0.5f;
    auto& aura = object.Add<AttachParticleMesh>();
    // Reset comes before the assignments, so that it can't overwrite the material and the part.
    aura.Reset();
    aura.mesh_material = Coloured("Fire");
    aura.parts_type = part;
    effect.Add<ParticleComponent>().Reset();
}

}

TEST_CASE("an effect adds a material to a character's mesh until the effect ends") {
    Engine engine;
    PawnObject* pawn = nullptr;
    SkinnedMeshRenderer* coat = nullptr;
    Scene& scene = Scene::Open("test", [&](Scene& building) {
        SceneObject& root = building.Add("pawn");
        root.Add<NavAgent>();
        root.Add<CharacterController>();
        root.Add<CapsuleCollider>();
        pawn = &root.Add<PawnObject>();
        pawn->Reset();
        coat = &root.AddChild("msh_coat").Add<SkinnedMeshRenderer>();
        coat->SetMesh(std::make_shared<Mesh>(forms::Box({1, 1, 1})));
        coat->materials = {Coloured("Cloth")};
    });
    // Called when the coat has its own material, so that the pawn's mesh data starts from the
    // state without effects.
    pawn->ResetMeshMaterialsData();

    auto attach = [&](AttachParticleMesh::PartsType part) {
        // Each call makes a new template and thus a new "Fire" material, so two effects on the
        // coat have different Material objects with the same name.
        const Template effect("effect", [part](SceneObject& root) { BuildAura(root, part); });
        auto& particles = effect.Instantiate(scene).GetRequired<ParticleComponent>();
        particles.AttachParticleMesh(pawn);
        return particles.attach_particles[0];
    };
    auto aura = attach(AttachParticleMesh::PartsType::COAT);
    CHECK(aura->particle_system->skin == coat);
    CHECK(coat->materials.size() == 2);
    // The pawn has no mesh for shoes, so the aura is switched off instead of being shown without
    // one.
    CHECK_FALSE(attach(AttachParticleMesh::PartsType::SHOES)->object().IsActive());
    // A second effect on the same mesh doesn't add its material again.
    auto second = attach(AttachParticleMesh::PartsType::COAT);
    CHECK(coat->materials.size() == 2);
    // The second effect added nothing, so switching it off must not take away the material of the
    // first one.
    second->object().SetActive(false);
    CHECK(coat->materials.size() == 2);
    for (int i = 0; i < 10; ++i)
        engine.Step(0.1);
    CHECK(coat->materials.size() == 1);
    // The aura can be attached again after its effect has ended. This time, deactivating the
    // object removes the material.
    aura->AttachMesh(coat);
    CHECK(coat->materials.size() == 2);
    aura->object().SetActive(false);
    CHECK(coat->materials.size() == 1);
}

TEST_CASE("an effect can be recoloured for a character's style, and reset to its original colours") {
    Engine engine;
    ParticleComponent* effect = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        effect = &scene.Add("effect").Add<ParticleComponent>();
        for (int i = 0; i < 2; ++i) {
            auto& system = effect->object().AddChild("Sparks").Add<ParticleSystem>();
            // Both systems start black, so any difference between red and blue must come from the
            // loaded data.
            system.colorOverLifetime = Gradient::Between({0, 0, 0, 1}, {0, 0, 0, 1});
            effect->color_over_life_time_particles.push_back(&system);
        }
        effect->color_over_life_time_data = "character/ParticleColorOverLifeTime";
    });
    auto color = [&](size_t system) {
        return effect->color_over_life_time_particles[system]->colorOverLifetime.At(0.5f);
    };
    const Color own(0, 0, 0, 1);
    // An unknown first argument changes nothing.
    effect->ChangeColorOverLifeTime(77, 1);
    CHECK(color(0) == own);
    effect->ChangeColorOverLifeTime(3, 2);
    CHECK(color(0).b > color(0).r);
    // The data for this style changes only the first system here; the second one keeps its own
    // gradient.
    CHECK(color(1) == own);
    // An unknown second argument still gives a colour for style 3. It is neither the black
    // original nor the blue from the previous call.
    effect->ChangeColorOverLifeTime(3, 77);
    CHECK(color(0).r > color(0).b);
    effect->ResetColorOverLifeTime();
    CHECK(color(0) == own);
}
