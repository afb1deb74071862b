#pragma once

#include "engine/assets/Assets.h"
#include "engine/core/StateMachine.h"
#include "game/field/scene/FieldEvent.h"

namespace solvane {

class BackgroundNpcObject;
class CameraController;

// The crowd of the field. So many people exist, each with a look of its own; whoever has nothing to do takes
// a free place or a way near the player.
class BackgroundNpcManager final : public Behaviour {
public:
    enum class StateEvent { None, Next, Reload };
    struct NpcStandPoint {
        glm::vec3 stand_position = {0, 0, 0};
        float stand_rotate_y = 0;
    };

    // Set by the scene. Each group of people has a number of its own.
    int object_max = 100;
    // How often a way is considered until somebody takes it again.
    int route_restart_frame = 600;
    std::shared_ptr<const Template> base_prefabs;
    // Nobody is seen nearer to the player, and nobody comes farther away from him.
    float length_alpha_radius = 10, create_npc_radius = 50, create_stand_npc_radius = 50;

    // Who lives here, in the place of those who did before.
    void SetNpcAddressablesList(int in_background_npc_id);
    void SetRoutePoint(std::vector<RoutePoint> in_routes,
                       const std::vector<FieldEvent::MobStand>& in_mob_stands);
    void SetRoutePoint(std::vector<RoutePoint> in_routes, const std::vector<glm::vec3>& in_positions,
                       const std::vector<float>& in_rotates_y, const std::vector<std::string>& in_motions);
    void SetCameraController(Ref<CameraController> in_camera) { camera_controller = std::move(in_camera); }
    // Whether more of them may come.
    void SetCreateEnables(bool in_enable) { create_enables = in_enable; }
    void SetActiveObject(bool in_active);
    // Nobody of it is seen from now on.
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
    // By their address; all who look alike share one.
    std::map<std::string, AssetHandle<Template>> npc_handles;
    Ref<CameraController> camera_controller;
    // Where the player is.
    Ref<SceneObject> target;
    std::vector<RoutePoint> route_point_list;
    // Since each was taken.
    std::vector<int> route_time_count;
    std::vector<NpcStandPoint> stand_point_list;
    std::vector<std::string> stand_motion_list;
    std::vector<UsedStandPoint> used_stand_point;
    bool create_enables = true;
    // The people who are there belong to an older group.
    bool is_reload = false;
    bool is_addressables_name_exist = false;
};

}
