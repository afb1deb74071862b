/*
 * Defines three named templates: an enemy's body and two weapons. Each function fills the root
 * object it is given. The body gets its skeleton first, then one skinned renderer per mesh, bound
 * to that same root. Each weapon is a single mesh without a skeleton, joined from painted boxes.
 */
#include "content/character/Parts.h"
#include "engine/render/Renderer.h"

using namespace solvane;
using namespace solvane::body;

// The gang leader's deputy as an enemy.
static const AuthoredTemplate deputy("Enemy/Deputy", [](SceneObject& root) {
    const Look& look = LookOf(511);
    AddSkeleton(root, {1.2f, 1.12f, 0.9f}, "Pawn_Base_Animator");
    // Each map is a temporary that lasts for its loop, so the meshes can be moved out. The key,
    // such as "msh_face", names the child.
    for (const auto make : {&MakeFace, &MakeHair, &MakeTop, &MakeBottom})
        for (auto& [name, form] : make(look)) {
            auto& renderer = root.AddChild(name).Add<SkinnedMeshRenderer>();
            renderer.SetMesh(CreateMesh(std::move(form)));
            renderer.BindTo(root);
            renderer.materials = {CharacterMaterial()};
        }
});

// The weapon of the black ship's boatswain.
static const AuthoredTemplate oar("Weapon/Oar", [](SceneObject& root) {
    const Color wood = ParseColor("#C99A66");
    MeshData form;
    form.Add(forms::Box({0.045f, 0.045f, 1.5f}).Painted(wood), glm::vec3(0, -0.06f, 0.35f));
    form.Add(forms::Box({0.03f, 0.2f, 0.5f}).Painted(ParseColor("#F1ECDF")), glm::vec3(0, -0.06f, 1.25f));
    // Slightly thicker than the blade (0.034 against 0.03), so that the faces don't coincide and
    // flicker.
    form.Add(forms::Box({0.034f, 0.204f, 0.1f}).Painted(ParseColor("#B8452F")), glm::vec3(0, -0.06f, 1.38f));
    root.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));
});

// The deputy's weapon. Its handle lies in the fist.
static const AuthoredTemplate woodenSword("Weapon/WoodenSword", [](SceneObject& root) {
    MeshData form;
    form.Add(forms::Box({0.035f, 0.05f, 0.86f}).Painted(ParseColor("#B98A55")), glm::vec3(0, -0.06f, 0.52f));
    form.Add(forms::Box({0.045f, 0.06f, 0.26f}).Painted(ParseColor("#3A2A22")), glm::vec3(0, -0.06f, 0));
    root.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));
});
