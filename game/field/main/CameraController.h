#pragma once

#include "engine/async/Latest.h"
#include "engine/cameras/CameraBrain.h"
#include "engine/cameras/CameraPath.h"
#include "engine/cameras/FreeLookCamera.h"
#include "engine/render/Effects.h"
#include "game/battle/pawn/BattleCameraSettings.h"
#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

class LockOnMarker;
class PawnObject;
class SVCameraComposer;

// The camera of field and battles: it follows the player's character from rings around him, looks at whom he
// has locked on, or rides on a path. Each of these is a virtual camera, and the one with the main priority is
// seen.
class CameraController final : public Behaviour {
public:
    using RigData = BattleCameraDistanceSetting::CameraRigData;

    // Set by the template. Without the free one, nothing is followed.
    Ref<Camera> main_camera;
    Ref<CameraBrain> brain;
    Ref<FreeLookCamera> free_look_camera;
    std::shared_ptr<const Template> lock_on_camera_obj;
    Ref<VirtualCamera> tracked_dolly;
    // What blurs and colours the picture for a while.
    Ref<Camera> post_process_camera;
    Ref<EffectsVolume> post_process_settings;
    // The scene has told what to follow, and how; fields wait for it with settings of their own.
    bool init_camera_setting = false;

    // Whom it follows

    // A point beside this object; `in_reset_rotation` puts the camera behind it.
    void SetTarget(Ref<SceneObject> in_target, glm::vec3 in_look_at_offset, bool in_reset_rotation);
    // A fixed one stays until it is told otherwise in this way.
    void SetTarget(Ref<SceneObject> in_target, bool in_fixed);
    void SetLookAt(SceneObject& in_target);
    void SetLookAt(SceneObject& in_target, float in_damping);
    void SetLookAtFormTime(SceneObject& in_target, Curve in_damping, float in_time);
    const Ref<SceneObject>& GetTarget() const { return target_object; }
    void ResetCameraRotation();
    // The view that the move stick's directions refer to.
    glm::quat SteeringView() const;
    // Turns the player to where the way there begins, and looks past him.
    void ShowWay(glm::vec3 in_goal);
    // From there at once, or softly.
    void SetCameraPos(const Transform& in_place, bool in_previous_state);

    // How it follows

    // In the player's speed of that number.
    void SetCameraparameter(const CameraParameters& in_param, int in_speed_id);
    void SetCameraXAxisSpeed(int in_speed_id);
    // Changes softly, as the new settings say.
    void CameraParamChange(const CameraParameters& in_param);
    void CameraRigRadiusChange(const BattleCameraDistanceSetting::CameraRigRadius& in_rig,
                               const Curve& in_blend);
    // In degrees and seconds; the end goes back to the settings'.
    void StartChangeFOV(float in_fov, float in_time);
    void EndChangeFOV(float in_time);
    // Lets the camera turn later for a while, by seconds that change over that time.
    void StartDamping(Curve in_horizontal, Curve in_vertical, float in_time);
    void SetDamping(float in_damping);

    // Lock-on

    // The marker, without which nobody can be locked on.
    Task<> CreateLockOnMarkerUI();
    void DeleteLockOnMarkerUI();
    void StartLockOn(PawnObject& in_pawn);
    void StartLockOn(SceneObject& in_target);
    void EndLockOn();
    bool IsLookOn() const;
    // The camera hangs on him.
    bool IsLockOnParent(const SceneObject& in_object) const;
    const Ref<SceneObject>& GetLookOnTarget() const { return camera_lock_on_obj; }
    // Whom he has locked on, else the player's character.
    SceneObject* GetLookOnTargeParent() const;
    SceneObject* GetLockOnCamera() const;

    // Others

    // Battles have settings of their own, after which the field's come back.
    void BattleStart();
    void BattleEnd();
    // A camera that keeps to a path.
    void SetDollyCameraparameter(CameraPath& in_path);
    void ResetDollyCamera();
    // Of the next change from one camera to another.
    void SetBlend(CameraBrain::Blend in_blend) { brain->defaultBlend = std::move(in_blend); }
    void SetBlendStyle(CameraBrain::BlendStyle in_style) { brain->defaultBlend.style = in_style; }
    void SetBlendTime(float in_time) { brain->defaultBlend.seconds = in_time; }
    void ResetBlendTime() { SetBlendTime(default_blend_time); }
    // Whether a camera begins where the one before it stood.
    void SetInheritPosition(bool in_inherit);
    // The change that comes now takes so long, and goes to a camera as it is: the player's own shows again
    // what it showed before.
    void ChangeOnce(float in_blend_time) { AwaitChange(in_blend_time).Forget(); }
    void ChangeOnce() { ChangeOnce(default_blend_time); }
    // Not before the last one is some time ago.
    void StartCameraShake(const BattleCameraShakeSettingData& in_setting);
    void MotionBlur(bool in_enable, std::shared_ptr<EffectsProfile> in_profile);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override { KeepSteeringView(); }

private:
    // Hangs an anchor on something, and makes it when it isn't there any more.
    void Anchor(Ref<SceneObject>& anchor, const char* name, SceneObject& parent);
    // The axes stay as the player has turned them.
    void ApplyRig(const CameraParameters& param);
    void ApplyDamping();
    std::vector<Ref<SVCameraComposer>> Composers() const;
    void StartParameterChange(CameraParameters from, CameraParameters to, Curve curve);
    Task<> ChangeParameters(CameraParameters from, CameraParameters to, Curve curve);
    Task<> ChangeFOV(float from, float to, float seconds);
    Task<> AwaitChange(float in_blend_time);
    Task<> EaseDamping(Curve horizontal, Curve vertical, float seconds);
    void LockOn(SceneObject& target, SceneObject* marked);
    // Turns what the lock-on camera shows until the enemy is well in sight.
    void FaceEnemy(float seconds);
    bool IsInput() const;
    // Keeps the character's direction when another camera takes over: the stick refers to the view before
    // the change until it is released or pushed elsewhere.
    void KeepSteeringView();
    // Who goes far from the rail's way has his own camera again.
    void LeaveRail();
    // Towards whom the player fights, when he is out of the picture, and around when the player hides him.
    float TurnToEnemy() const;

    Ref<SceneObject> target_object;
    // What the cameras follow and look at; each hangs on somebody.
    Ref<SceneObject> camera_target_obj, camera_lookat_obj, camera_lock_on_obj;
    // Beyond the player, in the direction in which the lock-on camera shows him.
    Ref<SceneObject> lock_on_view;
    float lock_on_heading = 0;
    Ref<VirtualCamera> lock_on_camera;
    glm::vec3 look_at_offset = {0, 0, 0};
    bool is_Fixed = false;
    CameraParameters cemra_param;
    // Where a change of these leads.
    CameraParameters goal_camera_param;
    // Of the field, while a battle has its own.
    std::optional<CameraParameters> field_camera_param;
    int rotation_speed_camera_id = 0;
    float default_blend_time = 0;
    WorldSpaceUI::ObjectDataRef lock_on_marker_obj_data;
    Ref<LockOnMarker> lock_on_marker;
    float current_camera_shake_cool_time = 0;
    // Of the frame before.
    Ref<VirtualCamera> live_camera;
    glm::quat view = {1, 0, 0, 0};
    // Set while an older view than the shown one counts; `steered` is the stick's direction at that time.
    std::optional<glm::quat> steering_view;
    glm::vec2 steered = {0, 0};
    // Since the player has looked around by himself.
    float untouched_time = 0;
    Latest camera_param_change_routine, change_fov_routine, damping_routine, change_routine;
    // A change of the lens alone has the last word over one of all settings.
    bool is_fov_changed = false;
};

}
