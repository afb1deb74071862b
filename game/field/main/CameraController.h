#pragma once

#include "engine/render/Camera.h"
#include "game/battle/pawn/BattleCameraSettings.h"

namespace solvane {

class PawnObject;

// Follows the player's character, and keeps whom he has locked on in sight.
class CameraController final : public Behaviour {
public:
    // Set by the scene.
    Ref<Camera> main_camera;
    // From the character to the camera, in the direction in which the camera looks.
    float distance = 4, height = 1.2f;

    // Follows a point beside this object; `reset_rotation` puts the camera behind it.
    void SetTarget(Ref<SceneObject> in_target, glm::vec3 in_look_at_offset, bool in_reset_rotation);
    bool IsLookOn() const { return bool(lock_on_target); }
    void StartLockOn(PawnObject& in_pawn);
    void EndLockOn() { lock_on_target = nullptr; }
    const Ref<PawnObject>& GetLookOnTargeParent() const { return lock_on_target; }
    // The camera hangs on him.
    bool IsLockOnParent(const SceneObject& in_object) const;
    // Shows whom the player has locked on, or could.
    Task<> CreateLockOnMarkerUI();
    void DeleteLockOnMarkerUI() {}
    void ResetCameraRotation() { SetTarget(target_object, look_at_offset, true); }

    // Battles have settings of their own, after which the field's come back.
    void BattleStart() {}
    void BattleEnd() {}
    void CameraParamChange(const CameraParameters& in_parameters) {}
    void CameraRigRadiusChange(const BattleCameraDistanceSetting::CameraRigRadius& in_rig,
                               const Curve& in_blend) {}
    // In degrees and seconds.
    void StartChangeFOV(float in_fov, float in_time) {}
    // Of the next change from one camera to another.
    void SetBlendTime(float in_time) {}
    void ResetBlendTime() {}
    // Lets the camera fall behind for a while, by seconds that change over that time.
    void StartDamping(Curve in_horizontal, Curve in_vertical, float in_time);
    // Not before the last one is some time ago.
    void StartCameraShake(const BattleCameraShakeSettingData& in_setting);

protected:
    void OnLateFrame() override;

private:
    glm::vec3 Shake(float seconds);
    glm::vec3 Damp(glm::vec3 from, glm::vec3 to, float seconds);

    Ref<SceneObject> target_object;
    Ref<PawnObject> lock_on_target;
    glm::vec3 look_at_offset = {0, 0, 0};
    // In radians around the height.
    float yaw = 0;
    BattleCameraShakeSettingData shake;
    std::shared_ptr<const CameraNoise> noise;
    float shake_time = 0, current_camera_shake_cool_time = 0;
    Curve horizontal_damping, vertical_damping;
    float damping_time = 0, current_damping_time = 0;
};

}
