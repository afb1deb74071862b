/*
 * Builds a scene with a field, a camera and a crowd, but without a real player. OpenStreet has to
 * create the objects first, because the constructor then looks them up by name to fill its
 * references. After that, the camera rig and the crowd are connected to each other.
 */
#include "tests/support/Street.h"

#include "content/world/World.h"
#include "game/field/main/CameraController.h"

using namespace engine;
using namespace solvane;

static Scene& OpenStreet(const std::string& field) {
    UseMasterContent({"BackgroundNpcGroupMaster", "BackgroundNpcMaster", "BackgroundNpcCharacterMaster"});
    return Scene::Open("Street", [&](Scene& scene) {
        if (const auto build = AuthoredScene::Find(field)) build(scene);
        scene.Add("Player");
        scene.Add("Camera").Add<Camera>().postProcessing = true;
        scene.Add("Crowd").Add<BackgroundNpcManager>().base_prefabs = AuthoredTemplate::Find("Npc/Crowd");
    });
}

// The members are initialized in the order of their declaration, so `scene` must stay the first of
// them in the struct.
Street::Street(const std::string& field_name, EngineOptions options)
    : GameState({}, std::move(options)), scene(OpenStreet(field_name)), player(*scene.Find("Player")),
      camera(scene.Find("Camera")->GetRequired<Camera>()),
      crowd(scene.Find("Crowd")->GetRequired<BackgroundNpcManager>()) {
    const Template rig("CameraRig", [&](SceneObject& root) { parts::CameraRig(root, camera); });
    auto& controller = rig.Instantiate(scene).GetRequired<CameraController>();
    controller.SetTarget(&player, {0, 0, 0}, false);
    crowd.SetCameraController(&controller);
    // The people and their routes are read from the prototype of the field's event, without
    // creating that event in the scene. A field without such a template leaves the crowd without
    // them.
    if (const auto event = AuthoredTemplate::Find(field_name + "Event")) {
        const auto& people = event->Prototype().GetRequired<FieldEvent>();
        crowd.SetNpcAddressablesList(people.background_npc_id);
        crowd.SetRoutePoint(people.route_point_list, people.mob_stand_list);
    }
}

// Filters a copy of the list, so the crowd keeps its unused objects.
std::vector<Ref<BackgroundNpcObject>> Street::PassersBy() const {
    auto people = crowd.GetObjectList();
    std::erase_if(people, [](const auto& npc) { return !npc->CheckUsed(); });
    return people;
}
