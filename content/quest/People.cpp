#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/world/FieldObject.h"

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
static const AuthoredTemplate bookThief("Quest/BookThief",
                                        [](SceneObject& root) { Walker(root, "S_bone", 504); });
