#pragma once

#include "engine/assets/Assets.h"
#include "engine/core/StateMachine.h"
#include "game/field/scene/FieldEvent.h"

namespace solvane {

class BackgroundNpcObject;
class CameraController;

// The crowd of the field: up to `object_max` background NPCs, called people below. Near the player, each
// person stands at a free place or walks along a route.
class BackgroundNpcManager final : public Behaviour {
public:
    enum class StateEvent { None, Next, Reload };
    struct NpcStandPoint {
        glm::vec3 stand_position = {0, 0, 0};
        float stand_rotate_y = 0;
    };

    // The largest number of people in the crowd. SetNpcAddressablesList replaces this default with the limit
    // from the master data.
    int object_max = 100;
    // Keeps people on the same route apart: the higher this number, the longer a route stays closed after a
    // person has taken the route. Counts attempts to take the route, not frames (see `route_time_count`).
    int route_restart_frame = 600;
    std::shared_ptr<const Template> base_prefabs;
    // In metres around the player. People within `length_alpha_radius` are hidden, so that the player doesn't
    // notice that they have no colliders. New people appear only within `create_npc_radius` if they walk, and
    // within `create_stand_npc_radius` if they stand.
    float length_alpha_radius = 10, create_npc_radius = 50, create_stand_npc_radius = 50;

    // Replaces the crowd with the people of the group `in_background_npc_id`.
    void SetNpcAddressablesList(int in_background_npc_id);
    void SetRoutePoint(std::vector<RoutePoint> in_routes,
                       const std::vector<FieldEvent::MobStand>& in_mob_stands);
    void SetRoutePoint(std::vector<RoutePoint> in_routes, const std::vector<glm::vec3>& in_positions,
                       const std::vector<float>& in_rotates_y, const std::vector<std::string>& in_motions);
    void SetCameraController(Ref<CameraController> in_camera) { camera_controller = std::move(in_camera); }
    // Sets whether new people may appear. People who are visible already stay.
    void SetCreateEnables(bool in_enable) { create_enables = in_enable; }
    void SetActiveObject(bool in_active);
    // Hides all people immediately, without fading.
    void DissembleObject();
    void DeleteObject();

    const std::vector<Ref<BackgroundNpcObject>>& GetObjectList() const { return object_list; }

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnRemove() override { npc_handles.clear(); }

private:
    class InitializeState;
    class CreateState;
    class WaitState;
    class ReloadState;
    struct UsedStandPoint {
        Ref<BackgroundNpcObject> obj;
        size_t index;
    };

    void LeaveFarStandPoints();

    Own<StateMachine<BackgroundNpcManager>> state_machine;
    std::vector<Ref<BackgroundNpcObject>> object_list;
    std::vector<std::string> addressables_name_list;
    // Templates of the models by address. People who look alike share a template.
    std::map<std::string, AssetHandle<Template>> npc_handles;
    Ref<CameraController> camera_controller;
    // The player's character.
    Ref<SceneObject> target;
    std::vector<RoutePoint> route_point_list;
    // For each route, a counter that rises whenever an idle person tries to take the route, and restarts when
    // a person succeeds. The route is closed until the counter exceeds `route_restart_frame`.
    std::vector<int> route_time_count;
    std::vector<NpcStandPoint> stand_point_list;
    std::vector<std::string> stand_motion_list;
    std::vector<UsedStandPoint> used_stand_point;
    bool create_enables = true;
    // Set if SetNpcAddressablesList is called while a crowd exists. That crowd is then replaced by a new
    // crowd.
    bool is_reload = false;
    bool is_addressables_name_exist = false;
};

}
