#include "game/field/main/CameraController.h"

#include "engine/core/Time.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/world/PawnObject.h"

namespace solvane {

static float YawOf(glm::vec3 direction) { return std::atan2(direction.x, direction.z); }

void CameraController::SetTarget(Ref<SceneObject> in_target, glm::vec3 in_look_at_offset,
                                 bool in_reset_rotation) {
    target_object = std::move(in_target);
    look_at_offset = in_look_at_offset;
    if (in_reset_rotation && target_object) yaw = YawOf(target_object->transform.Forward());
}

void CameraController::StartLockOn(PawnObject& in_pawn) { lock_on_target = &in_pawn; }

bool CameraController::IsLockOnParent(const SceneObject& in_object) const {
    return lock_on_target && &lock_on_target->object() == &in_object;
}

Task<> CameraController::CreateLockOnMarkerUI() { co_return; }

void CameraController::StartCameraShake(const BattleCameraShakeSettingData& in_setting) {
    if (current_camera_shake_cool_time > 0) return;
    shake = in_setting;
    noise = BattleManager::instance()->battle_data_assessor->GetCameraBaseNoise(in_setting.id);
    shake_time = 0;
    current_camera_shake_cool_time = in_setting.cool_time;
}

// Fades out after it was held.
glm::vec3 CameraController::Shake(float seconds) {
    shake_time += seconds;
    const float fading = shake_time - shake.sustain_time;
    if (!noise || fading >= shake.decay) return {0, 0, 0};
    const float strength = float(shake.amplitude_gain) * (fading > 0 ? 1 - fading / shake.decay : 1);
    glm::vec3 moved = {0, 0, 0};
    for (const CameraNoise::Wave& wave : noise->position) {
        const float angle = shake_time * wave.frequency * float(shake.frequency_gain) * 2 * glm::pi<float>();
        moved += glm::vec3(std::sin(angle), std::sin(angle * 1.3f + 1), std::sin(angle * 0.7f + 2)) *
                 wave.amplitude;
    }
    return moved * shake.velocity * strength;
}

void CameraController::StartDamping(Curve in_horizontal, Curve in_vertical, float in_time) {
    horizontal_damping = std::move(in_horizontal);
    vertical_damping = std::move(in_vertical);
    damping_time = in_time;
    current_damping_time = 0;
}

glm::vec3 CameraController::Damp(glm::vec3 from, glm::vec3 to, float seconds) {
    if (current_damping_time >= damping_time) return to;
    current_damping_time += seconds;
    const auto part = [&](const Curve& damping) {
        const float behind = damping.At(current_damping_time);
        return behind > 0 ? 1 - std::exp(-seconds / behind) : 1;
    };
    const float level = part(horizontal_damping);
    return glm::mix(from, to, glm::vec3(level, part(vertical_damping), level));
}

void CameraController::OnLateFrame() {
    const float seconds = Time::Delta();
    current_camera_shake_cool_time -= seconds;
    if (!target_object || !main_camera) return;
    const glm::vec3 point = target_object->transform.Position() + look_at_offset;
    if (lock_on_target) yaw = YawOf(lock_on_target->transform().Position() - point);
    const glm::vec3 direction = {std::sin(yaw), 0, std::cos(yaw)};
    Transform& camera = main_camera->transform();
    const glm::vec3 place = point - direction * distance + glm::vec3(0, height, 0);
    camera.SetPosition(Damp(camera.Position(), place, seconds) + Shake(seconds));
    camera.LookAt(point);
}

}
