#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/field/free/ArenaShareMenuObject.h"
#include "game/field/free/DropItemObject.h"
#include "game/field/free/FieldContentObject.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/scene/FieldOffer.h"
#include "game/field/scene/QuestNPCObject.h"
#include "game/field/shop/ShopEventObject.h"
#include "game/platform/GameDefine.h"

using namespace solvane;

// Nobody walks through them.
static void Body(SceneObject& root) {
    auto& body = root.Add<CapsuleCollider>();
    body.radius = 0.3f;
    body.height = 1.6f;
    body.center = {0, 0.8f, 0};
}

// Notices the player within its reach, once it is ready.
template <class T> static T& Meeting(SceneObject& root, float radius) {
    auto& object = root.Add<T>();
    auto& reach = root.Add<SphereCollider>();
    reach.trigger = true;
    reach.radius = radius;
    reach.SetEnabled(false);
    object.reach = &reach;
    object.offer = &root.Add<FieldOffer>();
    return object;
}

static const AuthoredTemplate fieldNpc("World/FieldNPC", [](SceneObject& root) {
    Body(root);
    auto& body = root.Need<CapsuleCollider>();
    body.SetEnabled(false);
    root.Add<FieldNPCObject>().reach = &body;
});

static const AuthoredTemplate freeNpc("World/FreeNPC", [](SceneObject& root) {
    Body(root);
    Meeting<FreeNpcObject>(root, 2.2f)._battleFaceEmotion = "battle/BattleFaceEmotion";
});

static const AuthoredTemplate shop("World/Shop", [](SceneObject& root) {
    Body(root);
    // Also over his counter.
    Meeting<ShopEventObject>(root, 3.4f);
});

static const AuthoredTemplate content("World/Content", [](SceneObject& root) {
    Body(root);
    Meeting<FieldContentObject>(root, 2.6f);
});

static const AuthoredTemplate arenaShare("World/ArenaShare", [](SceneObject& root) {
    root.tag = GameDefine::FIELD_OBJECT_TAG;
    root.SetActive(false);
    Meeting<ArenaShareMenuObject>(root, 2.2f).reach->SetEnabled(true);
});

static const AuthoredTemplate message("World/Message",
                                      [](SceneObject& root) { Meeting<FieldMessageObject>(root, 4); });

static const AuthoredTemplate item("World/Item",
                                   [](SceneObject& root) { Meeting<DropItemObject>(root, 1.6f); });

static const AuthoredTemplate coolDown("World/CoolDown", [](SceneObject& root) {
    Meeting<CoolDownObject>(root, 1.6f);
    SceneObject& shape = root.AddChild("Shape");
    shape.transform.SetLocalPosition({0, 0.06f, 0});
    shape.Add<MeshRenderer>().Set(forms::Cylinder(0.35f, 0.12f),
                                  std::make_shared<Material>(Color(0.45f, 0.5f, 0.6f, 1)));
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
