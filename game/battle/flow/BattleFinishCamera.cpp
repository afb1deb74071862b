#include "game/battle/flow/BattleFinishCamera.h"

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "game/field/main/PlayerView.h"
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

// Nobody wants to see his back.
static bool ShowsWinner(const Ref<VirtualCamera>& camera) {
    constexpr float aside = 0.3f;
    const auto winner = PlayerCharacter();
    if (!winner) return true;
    const glm::vec3 way = camera->transform().Position() - winner->transform.Position();
    return glm::dot(way, winner->transform.Forward()) > aside * glm::length(way);
}

void BattleFinishCamera::EnableFinishCamera(int in_id, const SceneObject& in_root) {
    const glm::vec3 fallen = in_root.transform.Position() + glm::vec3(0, 1, 0);
    Cameras cameras = GetCameras(in_id);
    std::erase_if(cameras, [&](const Ref<VirtualCamera>& camera) {
        return !camera || !camera->object().IsActive() || !SeesFrom(*camera, fallen);
    });
    if (std::ranges::any_of(cameras, &ShowsWinner)) std::erase_if(cameras, std::not_fn(&ShowsWinner));
    if (cameras.empty()) return;
    DisableFinishCamera();
    enable_camera = cameras[size_t(Random::Below(int(cameras.size())))];
    enable_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY + 1;
}

void BattleFinishCamera::DisableFinishCamera() {
    if (enable_camera) enable_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY - 1;
    enable_camera = nullptr;
}

}
