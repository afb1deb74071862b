#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/world/FieldObject.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane;

// What the player looks for in the harbour.
static const AuthoredTemplate crate("Quest/Crate", [](SceneObject& root) {
    root.Add<FieldObject>();
    MeshData form;
    const auto box = [&](glm::vec3 size, glm::vec3 place, const char* color) {
        form.Add(forms::Box(size).Painted(ParseColor(color)), place);
    };
    box({1.1f, 0.9f, 1.1f}, {0, 0.45f, 0}, "#B98A55");
    for (float side : {-0.5f, 0.5f})
        for (float height : {0.06f, 0.84f}) {
            box({1.16f, 0.12f, 0.14f}, {0, height, side}, "#8C6238");
            box({0.14f, 0.12f, 1.16f}, {side, height, 0}, "#8C6238");
        }
    box({0.5f, 0.3f, 1.12f}, {0, 0.48f, 0}, "#D9534F");
    root.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));
});

// Characters who walk about, in a costume of the table.
static void Walker(SceneObject& root, const char* skeleton, int costume_id) {
    SceneObject& body = AuthoredTemplate::Find(skeleton)->Instantiate(root);
    for (const char* part : {"face", "head", "top", "bottom"}) {
        const auto worn = AuthoredTemplate::Find(fmt::format("{}_{}", part, costume_id));
        for (const auto& mesh : worn->Instantiate(body).GetAllInChildren<SkinnedMeshRenderer>(true))
            mesh->BindTo(body);
    }
    auto& animator = body.Need<Animator>();
    animator.SetController(AssetRef<AnimatorController>("Npc/QuestNpcAnimator").Get());
    animator.LoadClips().Forget();
}

static const AuthoredTemplate dockWorker("Quest/DockWorker",
                                         [](SceneObject& root) { Walker(root, "L_bone", 506); });

// What goes away with the book.

static SceneObject& Limb(SceneObject& body, const char* name, glm::vec3 place, MeshData form) {
    SceneObject& limb = body.AddChild(name);
    limb.transform.SetLocalPosition(place);
    limb.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));
    return limb;
}

static const AuthoredTemplate bookThief("Quest/BookThief", [](SceneObject& root) {
    const Color fur = ParseColor("#E0A05C"), stripe = ParseColor("#B87437"), light = ParseColor("#F7EAD8");
    const auto ball = [](glm::vec3 size) { return glm::scale(glm::mat4(1), size); };
    MeshData trunk;
    trunk.Add(forms::Sphere(1).Painted(fur), ball({0.14f, 0.13f, 0.27f}));
    for (float z : {-0.12f, 0.0f, 0.12f})
        trunk.Add(forms::Box({0.2f, 0.05f, 0.035f}).Painted(stripe), glm::vec3(0, 0.1f, z));
    trunk.Add(forms::Box({0.24f, 0.06f, 0.3f}).Painted(ParseColor("#C94F45")), glm::vec3(0, 0.17f, -0.02f));
    trunk.Add(forms::Box({0.22f, 0.04f, 0.31f}).Painted(light), glm::vec3(0.015f, 0.17f, -0.02f));
    SceneObject& body = Limb(root, "body", {0, 0.4f, 0}, std::move(trunk));
    body.transform.SetLocalScale(glm::vec3(1.3f));

    MeshData head;
    head.Add(forms::Sphere(0.125f).Painted(fur));
    head.Add(forms::Sphere(0.05f).Painted(light), glm::vec3(0, -0.035f, 0.095f));
    for (float side : {-1.0f, 1.0f}) {
        head.Add(forms::Cylinder(0.045f, 0.1f, 8, 0.005f).Painted(stripe), glm::vec3(side * 0.07f, 0.13f, 0));
        head.Add(forms::Sphere(0.018f, 8).Painted(ParseColor("#2B2622")),
                 glm::vec3(side * 0.05f, 0.02f, 0.112f));
    }
    Limb(body, "head", {0, 0.13f, 0.28f}, std::move(head));
    Limb(body, "tail", {0, 0.06f, -0.24f},
         MeshData().Add(forms::Cylinder(0.03f, 0.36f, 8, 0.02f).Painted(stripe), glm::vec3(0, 0.18f, 0)));
    for (auto [name, x, z] : {std::tuple("front_left", -0.07f, 0.17f),
                              {"front_right", 0.07f, 0.17f},
                              {"back_left", -0.07f, -0.17f},
                              {"back_right", 0.07f, -0.17f}})
        Limb(body, name, {x, -0.06f, z},
             MeshData().Add(forms::Cylinder(0.032f, 0.25f, 8).Painted(light), glm::vec3(0, -0.125f, 0)));

    auto& animator = root.Add<Animator>();
    animator.SetController(AssetRef<AnimatorController>("Npc/Cat").Get());
    animator.LoadClips().Forget();
});
