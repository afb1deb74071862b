/*
 * Lets one virtual camera take over from the main camera by raising its priority above it.
 * EnableFinishCamera copies the list for an id, drops cameras that can't see the enemy, rates the
 * rest with ShowsWinner and picks at random among the best. `enable_camera` remembers the raised
 * camera, so that DisableFinishCamera can lower it again.
 */
#include "game/battle/flow/BattleFinishCamera.h"

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/GameDefine.h"

namespace solvane {

void BattleFinishCamera::OnCreate() {
    for (const auto& camera : object().GetAllInChildren<VirtualCamera>(true))
        camera->priority = 0;
}

const BattleFinishCamera::Cameras& BattleFinishCamera::GetCameras(int in_id) const {
    // The search runs backwards, so the last entry wins if an id occurs twice.
    const auto own = std::find_if(datas.rbegin(), datas.rend(), [&](auto& data) { return data.id == in_id; });
    return own != datas.rend() ? own->cameras : default_cameras;
}

static bool SeesFrom(const VirtualCamera& camera, glm::vec3 fallen) {
    const glm::vec3 way = camera.transform().Position() - fallen;
    const uint32_t walls =
        Layers::Mask({GameDefine::DEFAULT_LAYER, GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER});
    return !Physics::RayCast(fallen, way, {.length = glm::length(way), .layers = walls});
}

// Rates how well a camera shows the player's character beside the enemy. For a camera behind the character,
// the result is negative. For others it is 1 if both are side by side, and near 0 if one hides the other.
static float ShowsWinner(const VirtualCamera& camera, glm::vec3 fallen) {
    const auto winner = PlayerCharacter();
    if (!winner) return 1;
    constexpr float from_aside = 0.05f;
    constexpr glm::vec3 level = {1, 0, 1};
    const glm::vec3 place = winner->transform.Position(), ahead = winner->transform.Forward();
    const glm::vec3 way = glm::normalize((camera.transform().Position() - place) * level);
    const glm::vec3 between = (fallen - place) * level;
    const float facing = glm::dot(way, ahead), length = glm::length(between);
    if (facing < from_aside) return facing;
    // The cross product's length is the sine of the angle between the directions: 1 at 90 degrees,
    // 0.5 at 30. Within 0.1 of the character, `between` gives no reliable direction, so `ahead`
    // replaces it.
    return glm::length(glm::cross(way, length > 0.1f ? between / length : ahead));
}

void BattleFinishCamera::EnableFinishCamera(int in_id, const SceneObject& in_root) {
    constexpr float nearly = 0.06f;
    const glm::vec3 fallen = in_root.transform.Position() + glm::vec3(0, 1, 0);
    Cameras cameras = GetCameras(in_id);
    std::erase_if(cameras, [&](const Ref<VirtualCamera>& camera) {
        return !camera || !camera->object().IsActive() || !SeesFrom(*camera, fallen);
    });
    // Returning before DisableFinishCamera leaves a camera that was enabled earlier in place.
    if (cameras.empty()) return;
    const auto quality = [&](const Ref<VirtualCamera>& camera) { return ShowsWinner(*camera, fallen); };
    const float best = quality(std::ranges::max(cameras, {}, quality));
    // With a best value of 0.98, cameras from 0.92 up stay. The best one always stays, so the list
    // isn't empty below.
    std::erase_if(cameras, [&](const auto& camera) { return quality(camera) < best - nearly; });
    // Must come before the assignment, or it would lower the new camera.
    DisableFinishCamera();
    enable_camera = cameras[size_t(Random::Below(int(cameras.size())))];
    enable_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY + 1;
}

void BattleFinishCamera::DisableFinishCamera() {
    if (enable_camera) enable_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY - 1;
    enable_camera = nullptr;
}

}
