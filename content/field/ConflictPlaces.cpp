#include "content/ui/Conflict.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/battle/flow/UnionConflictBattleContext.h"
#include "game/field/main/SVCameraFramingTransposer.h"
#include "game/modes/auto-battle/TeamConflictCircleUI.h"
#include "game/world/ObjectManager.h"

using namespace solvane;

namespace {

// Adds a camera at `eye` that looks at `goal`. Both are positions relative to `root`.
VirtualCamera& View(SceneObject& root, const char* name, glm::vec3 eye, glm::vec3 goal, float lens) {
    SceneObject& object = root.AddChild(name);
    object.transform.SetLocalPosition(eye);
    object.transform.SetLocalRotation(LookRotation(goal - eye));
    auto& camera = object.Add<VirtualCamera>();
    camera.lens.fieldOfView = lens;
    return camera;
}

// Adds a camera that shows all fighters from the side, with the player's party on the left. The camera moves
// back when the fighters spread out.
void WatchAll(TeamConflictBattleContextComponent& place) {
    place.camera_target = &place.object().AddChild("Fighters").Add<CameraTargetGroup>();
    auto& camera = View(place.object(), "Watch", {0, 4.2f, -14}, {0, 0.8f, 0}, 30);
    camera.follow = &place.camera_target->object();
    auto& body = camera.object().Add<SVCameraFramingTransposer>();
    body.m_AdjustmentMode = SVCameraFramingTransposer::AdjustmentMode::DollyOnly;
    body.m_GroupFramingSize = 0.62f;
    body.m_MinimumDistance = 7;
    body.m_MaximumDistance = 20;
    body.m_ScreenY = 0.56f;
    body.m_XDamping = body.m_YDamping = body.m_ZDamping = 0.8f;
    place.battlet_camera = &camera;
}

// Adds the component `Place`, which runs the battle, with the settings that team battles and union battles
// share.
template <class Place> void ConflictPlace(SceneObject& root) {
    auto& place = root.Add<Place>();
    place.battle_ui_data.pause_menu_addressable_name = "TeamConflictSubMenu";
    place.bgm_data = {.bgm_addressables_name = "Sound/bgm_kousou", .cue_name = "sv_bgm_kousou"};
    place.battle_move_anim_data.start = "Battle/Move/MoveStart";
    place.battle_move_anim_data.time_up = "Battle/Move/ConflictEnd";
    place.init_distance = 9;
    place.first_camera = &View(root, "Arrival", {-9.5f, 2.6f, -5.5f}, {1, 0.6f, 0.5f}, 40);
    place.blend = {.seconds = 1.4f};
    WatchAll(place);
}

// A flat ring that fades out towards its inner edge.
MeshData Ring(float inner, float outer) {
    constexpr int sides = 48;
    MeshData ring;
    for (int side = 0; side <= sides; ++side) {
        const float angle = glm::two_pi<float>() * float(side) / float(sides);
        for (auto [radius, alpha] : {std::pair(inner, 0.0f), {outer, 1.0f}}) {
            ring.vertices.push_back({std::cos(angle) * radius, 0, std::sin(angle) * radius});
            ring.colors.push_back(Color(1, 1, 1, alpha));
        }
        const int a = 2 * side;
        if (side < sides) ring.triangles.insert(ring.triangles.end(), {a, a + 1, a + 3, a, a + 3, a + 2});
    }
    ring.MakeNormals();
    return ring;
}

}

static const AuthoredTemplate teamPlace("Field/TeamConflictPlace", [](SceneObject& root) {
    ConflictPlace<TeamConflictBattleContextComponent>(root);
});
static const AuthoredTemplate unionPlace("Field/UnionConflictPlace", [](SceneObject& root) {
    ConflictPlace<UnionConflictBattleContextComponent>(root);
});

static const AuthoredTemplate
    circle("Assets/Prefabs/TeamConflict/TeamConflictCircleUI", [](SceneObject& root) {
        auto light = std::make_shared<Material>(Color(1), Material::Blend::Transparent);
        light->lit = false;
        light->doubleSided = true;
        auto& marker = root.Add<TeamConflictCircleUI>();
        marker.color_datas = {{ObjectGroup::Player, parts::playersColor},
                              {ObjectGroup::Enemy, parts::enemysColor}};
        for (auto [inner, outer] : {std::pair(0.26f, 0.5f), {0.49f, 0.52f}}) {
            // Place the ring a little above the paving, which would otherwise hide it.
            SceneObject& object = root.AddChild("Ring");
            object.transform.SetLocalPosition({0, 0.05f, 0});
            auto& ring = object.Add<MeshRenderer>();
            ring.Set(Ring(inner, outer), light);
            ring.castsShadow = false;
            marker.images.push_back(&ring);
        }
    });
