/*
 * Defines two templates that share one builder and differ only in their colours for paper and
 * ribbon. The builder merges the solid shapes into a single mesh and adds a looping particle
 * system in the ribbon's colour.
 */
#include "engine/render/Mesh.h"
#include "engine/render/Particles.h"
#include "engine/scene/Template.h"

#include <glm/gtc/constants.hpp>

// A parcel that glitters, so that it is seen from afar.
static void Parcel(SceneObject& root, Color paper, Color ribbon) {
    MeshData form;
    form.Add(forms::Box({0.34f, 0.26f, 0.34f}).Painted(paper), glm::vec3(0, 0.15f, 0));
    // The ribbons stand out from the paper by 0.01, as 0.36 - 0.34 = 0.02 is split between two
    // sides. With equal sizes, the faces would coincide and flicker.
    form.Add(forms::Box({0.36f, 0.28f, 0.07f}).Painted(ribbon), glm::vec3(0, 0.15f, 0));
    form.Add(forms::Box({0.07f, 0.28f, 0.36f}).Painted(ribbon), glm::vec3(0, 0.15f, 0));
    for (float side : {-0.07f, 0.07f})
        form.Add(forms::Sphere(0.06f, 8).Painted(ribbon), glm::vec3(side, 0.32f, 0));
    SceneObject& parcel = root.AddChild("Parcel");
    parcel.transform.SetLocalRotation(glm::angleAxis(0.5f, glm::vec3(0, 1, 0)));
    // The colours are in the mesh, so the material stays white.
    parcel.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));

    auto& glitter = root.AddChild("Glitter").Add<ParticleSystem>();
    glitter.transform().SetLocalPosition({0, 0.2f, 0});
    // This turns the z axis upwards, so the glitter rises.
    glitter.transform().SetLocalRotation(glm::angleAxis(-glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    glitter.loop = true;
    glitter.rate = 9;
    glitter.lifetime = {0.7f, 1.4f};
    glitter.speed = {0.4f, 0.9f};
    glitter.spread = 35;
    glitter.size = {0.05f, 0.11f};
    glitter.shape = ParticleSystem::Shape::Ball;
    glitter.radius = 0.2f;
    glitter.colorOverLifetime = Gradient::Between(ribbon, Faded(ribbon, 0));
}

static const AuthoredTemplate dropItem("DropItemEffect", [](SceneObject& root) {
    Parcel(root, ParseColor("#F3E4C4"), ParseColor("#F0B429"));
});
static const AuthoredTemplate summerItem("DropItemEffect_Summer", [](SceneObject& root) {
    Parcel(root, ParseColor("#BFE6F2"), ParseColor("#3FA7D6"));
});
