#include "content/world/World.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/field/free/ArenaShareMenuObject.h"
#include "game/field/free/DropItemObject.h"
#include "game/field/free/FieldContentObject.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/free/FreeTalkObject.h"
#include "game/field/free/TalkObject.h"
#include "game/field/main/SceneComponents.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/scene/QuestNPCObject.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessageEventObject.h"
#include "game/field/shop/ShopEventObject.h"
#include "game/platform/GameDefine.h"
#include "game/world/FacialDataList.h"
#include "game/world/ModelGenerator.h"

using namespace solvane;

// Adds a collider, so that other characters can't walk through this one.
static void Body(SceneObject& root) {
    auto& body = root.Add<CapsuleCollider>();
    body.radius = 0.3f;
    body.height = 1.6f;
    body.center = {0, 0.8f, 0};
}

// Adds the component T, which reacts to a player within `radius` metres. T enables the collider `reach` when
// the object has loaded.
template <class T> static T& AddInteraction(SceneObject& root, float radius) {
    auto& object = root.Add<T>();
    auto& reach = root.Add<SphereCollider>();
    reach.trigger = true;
    reach.radius = radius;
    reach.SetEnabled(false);
    object.trigger_volume = &reach;
    object.prompt = &root.Add<InteractionPrompt>();
    return object;
}

static const AuthoredTemplate fieldNpc("World/FieldNPC", [](SceneObject& root) {
    Body(root);
    auto& body = root.GetRequired<CapsuleCollider>();
    body.SetEnabled(false);
    root.Add<FieldNPCObject>().trigger_volume = &body;
});

static glm::mat4 Upright(glm::vec3 place) {
    return glm::rotate(glm::translate(glm::mat4(1), place), glm::radians(90.0f), glm::vec3(1, 0, 0));
}

// A speech bubble over characters who have something to say. The player sees from afar whom to ask.
static void Bubble(SceneObject& root) {
    const Color paper = ParseColor("#F7FAFF"), ink = ParseColor("#2F6FE0");
    MeshData form;
    for (const float x : {-0.08f, 0.0f, 0.08f})
        form.Add(forms::Cylinder(0.026f, 0.06f, 10).Painted(ink), Upright({x, 0, -0.03f}));
    form.Add(forms::Cylinder(0.17f, 0.03f, 20).Painted(paper), Upright({0, 0, -0.015f}));
    form.Add(forms::Cylinder(0.05f, 0.03f, 3).Painted(paper), Upright({-0.02f, -0.18f, -0.015f}));
    SceneObject& sign = root.AddChild("Bubble");
    sign.transform.SetLocalPosition({0, 2.15f, 0});
    auto plain = std::make_shared<Material>(Color(1));
    plain->lit = false;
    auto& shown = sign.Add<MeshRenderer>();
    shown.Set(std::move(form), std::move(plain));
    shown.castsShadow = false;
    sign.Add<Billboard>();
}

// Adds a character who talks to the player within `distance` metres, and the camera that shows the talk.
template <class T> static T& Speaker(SceneObject& root, float distance) {
    auto& speaker = AddInteraction<T>(root, distance);
    SceneObject& view = root.AddChild("View");
    auto& camera = view.AddChild("Camera").Add<VirtualCamera>();
    camera.priority = GameDefine::MAIN_CAMERA_PRIORITY + 1;
    camera.SetEnabled(false);
    auto& framing = view.Add<SeamlessCameraController>();
    framing._virtualCamera = &camera;
    // Place the camera so high that it sees the speaker over the head of the player's character.
    framing._playerOffset = {0, 1.7f, 0};
    framing._cameraHeigh = 2.8f;
    framing._blendTime = 0.8f;
    speaker._cameraController = &framing;
    return speaker;
}

static const AuthoredTemplate freeNpcObject("World/FreeNPC", [](SceneObject& root) {
    Body(root);
    Bubble(root);
    Speaker<FreeNpcObject>(root, 2.2f)._battleFaceEmotion = "battle/BattleFaceEmotion";
});
static const AuthoredTemplate seamlessMessage("World/SeamlessMessage", [](SceneObject& root) {
    Body(root);
    Bubble(root);
    Speaker<SeamlessFieldMessageEventObject>(root, 2.2f);
});
static const AuthoredTemplate seamlessMissionMessage("World/SeamlessMissionMessage", [](SceneObject& root) {
    Speaker<SeamlessMissionMessageEventObject>(root, 6);
});

// Adds three characters in a half circle that is open to the player.
template <class T> static void Group(SceneObject& root) {
    Bubble(root);
    auto& group = Speaker<T>(root, 3);
    group._battleFaceEmotion = "battle/BattleFaceEmotion";
    constexpr std::pair<glm::vec2, float> places[] = {{{-0.85f, 0}, 60}, {{0.85f, 0}, 300}, {{0, -0.75f}, 0}};
    for (size_t i = 0; i < group.talkers.size(); ++i) {
        SceneObject& place = root.AddChild("Talker");
        const auto& [position, direction] = places[i];
        place.transform.SetLocalPosition({position.x, 0, position.y});
        place.transform.SetLocalRotation(FromDegrees({0, direction, 0}));
        Body(place);
        group.talkers[i]._spawnPoint = &place;
    }
}
static const AuthoredTemplate freeTalk("World/FreeTalk", &Group<FreeTalkObject>);
static const AuthoredTemplate freeMission("World/FreeMission", &Group<FreeMissionObject>);

static const AuthoredTemplate talk("World/Talk",
                                   [](SceneObject& root) { AddInteraction<TalkObject>(root, 2.2f); });

static const AuthoredTemplate shop("World/Shop", [](SceneObject& root) {
    Body(root);
    // The distance lets the player reach the shopkeeper over a counter.
    AddInteraction<ShopEventObject>(root, 3.4f);
});

static const AuthoredTemplate content("World/Content", [](SceneObject& root) {
    Body(root);
    AddInteraction<FieldContentObject>(root, 2.6f);
});

static const AuthoredTemplate arenaShare("World/ArenaShare", [](SceneObject& root) {
    root.tag = GameDefine::FIELD_OBJECT_TAG;
    root.SetActive(false);
    AddInteraction<ArenaShareMenuObject>(root, 2.2f).trigger_volume->SetEnabled(true);
});

static const AuthoredTemplate message("World/Message",
                                      [](SceneObject& root) { AddInteraction<FieldMessageObject>(root, 4); });

static const AuthoredTemplate item("World/Item",
                                   [](SceneObject& root) { AddInteraction<DropItemObject>(root, 1.6f); });

// An hourglass, in place of an object that the player can use again later.
static const AuthoredTemplate usedUp("World/CoolDown", [](SceneObject& root) {
    AddInteraction<CoolDownObject>(root, 1.6f);
    const Color wood = ParseColor("#8A5A3C"), glass = ParseColor("#DCEBF5"), sand = ParseColor("#F0B93A");
    MeshData form;
    // Adds a part between two heights. `wide` and `top` are its radii at the lower and the upper end.
    const auto add = [&](Color color, float from, float to, float wide, float top, glm::vec2 place = {0, 0}) {
        form.Add(forms::Cylinder(wide, to - from, 16, top).Painted(color),
                 glm::vec3(place.x, (from + to) / 2, place.y));
    };
    add(wood, 0, 0.06f, 0.24f, 0.24f);
    add(sand, 0.06f, 0.17f, 0.17f, 0.11f);
    add(glass, 0.17f, 0.33f, 0.11f, 0.025f);
    add(sand, 0.33f, 0.47f, 0.025f, 0.1f);
    add(glass, 0.47f, 0.6f, 0.1f, 0.17f);
    add(wood, 0.6f, 0.66f, 0.24f, 0.24f);
    for (int post = 0; post < 3; ++post) {
        const float angle = glm::radians(120.0f * float(post) + 30);
        add(wood, 0.06f, 0.6f, 0.018f, 0.018f, 0.205f * glm::vec2(std::sin(angle), std::cos(angle)));
    }
    root.AddChild("Shape").Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));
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
    // Show the field of view in front of the character, and a little above the paving, which would hide it.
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
