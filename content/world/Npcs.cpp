#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/scene/FieldOffer.h"
#include "game/field/scene/QuestNPCObject.h"

using namespace solvane;

// Nobody walks through them.
static void Body(SceneObject& root) {
    auto& body = root.Add<CapsuleCollider>();
    body.radius = 0.3f;
    body.height = 1.6f;
    body.center = {0, 0.8f, 0};
}

static const AuthoredTemplate fieldNpc("World/FieldNPC", [](SceneObject& root) {
    Body(root);
    root.Add<FieldObject>();
});

static const AuthoredTemplate freeNpc("World/FreeNPC", [](SceneObject& root) {
    Body(root);
    auto& npc = root.Add<FreeNpcObject>();
    auto& reach = root.Add<SphereCollider>();
    reach.trigger = true;
    reach.radius = 2.2f;
    reach.SetEnabled(false);
    npc.reach = &reach;
    npc.offer = &root.Add<FieldOffer>();
    npc._battleFaceEmotion = "battle/BattleFaceEmotion";
});

template <class T> static Ref<T> Around(SceneObject& root, const char* name) {
    SceneObject& volume = root.AddChild(name);
    volume.Add<SphereCollider>().trigger = true;
    volume.SetActive(false);
    return &volume.Add<T>();
}

static const AuthoredTemplate questNpc("World/QuestNPC", [](SceneObject& root) {
    Body(root);
    auto& npc = root.Add<QuestNPCObject>();
    npc.nav_agent = &root.Add<NavAgent>();
    npc.nav_agent->SetEnabled(false);
    npc.find_collider = Around<NPCFindCollider>(root, "Find");
    npc.limit_collider = Around<NPCLimitCollider>(root, "Limit");
    npc.found_collider = Around<NPCFoundCollider>(root, "Found");
    npc.search_color = {1, 0.35f, 0.2f, 0.4f};

    SceneObject& sight = root.AddChild("Sight");
    sight.SetActive(false);
    // Above what the ground is painted with, and ahead of him.
    sight.transform.SetLocalPosition({0, 0.08f, 0});
    sight.transform.SetLocalRotation(FromDegrees({0, -90, 0}));
    npc.mesh_renderer = &sight.Add<MeshRenderer>();
    npc.mesh_renderer->castsShadow = false;
    auto glow = std::make_shared<Material>(npc.search_color, Material::Blend::Transparent);
    glow->queue = 3000;
    glow->lit = false;
    glow->doubleSided = true;
    npc.mesh_renderer->materials = {std::move(glow)};
});
