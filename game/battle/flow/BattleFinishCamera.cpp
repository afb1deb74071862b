#include "game/battle/flow/BattleFinishCamera.h"

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "game/platform/GameDefine.h"

namespace solvane {

void BattleFinishCamera::OnCreate() {
    for (const auto& camera : object().GetAllInChildren<VirtualCamera>(true))
        camera->priority = 0;
}

const BattleFinishCamera::Cameras& BattleFinishCamera::GetCameras(int in_id) const {
    const auto own = std::find_if(datas.rbegin(), datas.rend(), [&](auto& data) { return data.id == in_id; });
    return own != datas.rend() ? own->cameras : default_cameras;
}

static bool SeesFrom(const VirtualCamera& camera, glm::vec3 fallen) {
    const glm::vec3 way = camera.transform().Position() - fallen;
    const uint32_t walls =
        Layers::Mask({GameDefine::DEFAULT_LAYER, GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER});
    return !Physics::RayCast(fallen, way, {.length = glm::length(way), .layers = walls});
}

void BattleFinishCamera::EnableFinishCamera(int in_id, const SceneObject& in_root) {
    Cameras cameras = GetCameras(in_id);
    const glm::vec3 fallen = in_root.transform.Position() + glm::vec3(0, 1, 0);
    while (!cameras.empty()) {
        const auto any = cameras.begin() + Random::Below(int(cameras.size()));
        const Ref<VirtualCamera> camera = *any;
        cameras.erase(any);
        if (!camera || !camera->object().IsActive() || !SeesFrom(*camera, fallen)) continue;
        DisableFinishCamera();
        enable_camera = camera;
        camera->priority = GameDefine::MAIN_CAMERA_PRIORITY + 1;
        return;
    }
}

void BattleFinishCamera::DisableFinishCamera() {
    if (enable_camera) enable_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY - 1;
    enable_camera = nullptr;
}

}
