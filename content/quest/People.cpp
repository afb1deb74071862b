#include "content/adventure/Things.h"
#include "content/character/Figure.h"
#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/world/FieldObject.h"

using namespace solvane;

// A crate that the player looks for in the harbour.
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

// Builds a character who walks during a quest. `costume_id` is an id of CharacterCostumeMaster.csv.
static void Walker(SceneObject& root, const char* skeleton, int costume_id,
                   const char* controller = "Npc/QuestNpcAnimator") {
    SceneObject& body = parts::Figure(root, skeleton, costume_id);
    auto& animator = body.GetRequired<Animator>();
    animator.SetController(AssetRef<AnimatorController>(controller).Get());
    animator.LoadClips().Forget();
}

static const AuthoredTemplate dockWorker("Quest/DockWorker",
                                         [](SceneObject& root) { Walker(root, "L_bone", 506); });

// The flag is taller than a person, so that players see it from afar.
static const AuthoredTemplate blackFlag("Quest/BlackFlag", [](SceneObject& root) {
    root.Add<FieldObject>();
    root.Add<MeshRenderer>().Set(parts::BlackFlag(2.4f), std::make_shared<Material>(Color(1)));
});
static const AuthoredTemplate sailor("Quest/Sailor", [](SceneObject& root) { Walker(root, "L_bone", 513); });

static const AuthoredTemplate lostFather("Quest/LostFather", [](SceneObject& root) {
    Walker(root, "M_bone", 510, "Npc/QuestFollowerAnimator");
});

// The thief holds the stolen book in front of her, with both arms around it.
static const AuthoredTemplate bookThief("Quest/BookThief", [](SceneObject& root) {
    Walker(root, "S_bone", 508, "Npc/BookThiefAnimator");
    SceneObject& book = root.Find("jnt_chest")->AddChild("Book");
    book.transform.SetLocalPosition({0, 0.02f, 0.2f});
    MeshData form;
    form.Add(forms::Box({0.3f, 0.46f, 0.09f}).Painted(ParseColor("#C94F45")));
    form.Add(forms::Box({0.28f, 0.47f, 0.06f}).Painted(ParseColor("#F7EAD8")), glm::vec3(0.015f, 0, 0));
    book.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));
});
