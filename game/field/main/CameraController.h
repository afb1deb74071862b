#pragma once

#include "engine/async/LatestRequest.h"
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

// The camera of field and battles. It orbits the player's character, looks at a locked-on target, or moves
// along a path. There is a virtual camera for each of these, and the one with the highest priority is shown.
class CameraController final : public Behaviour {
public:
    using RigData = BattleCameraDistanceSetting::CameraRigData;

    // Set by the object's template in content/. Without `free_look_camera` the camera follows nothing.
    Ref<Camera> main_camera;
    Ref<CameraBrain> brain;
    Ref<FreeLookCamera> free_look_camera;
    std::shared_ptr<const Template> lock_on_camera_obj;
    Ref<VirtualCamera> tracked_dolly;
    // Effects for the whole picture, such as motion blur. MotionBlur() switches all of them on or off.
    Ref<Camera> post_process_camera;
    Ref<EffectsVolume> post_process_settings;
    // FieldCameraSetting waits until this is true, and then applies the field's own camera settings.
    bool init_camera_setting = false;

    // Target and rotation

    // Follows the point at `in_look_at_offset` in the target's space. `in_reset_rotation` puts the camera
    // behind the target.
    void SetTarget(Ref<SceneObject> in_target, glm::vec3 in_look_at_offset, bool in_reset_rotation);
    // Lets the camera follow another object. `in_fixed` locks this target: the SetTarget above then does
    // nothing until this SetTarget is called with `in_fixed` = false.
    void SetTarget(Ref<SceneObject> in_target, bool in_fixed);
    void SetLookAt(SceneObject& in_target);
    void SetLookAt(SceneObject& in_target, float in_damping);
    void SetLookAtFormTime(SceneObject& in_target, Curve in_damping, float in_time);
    const Ref<SceneObject>& GetTarget() const { return target_object; }
    void ResetCameraRotation();
    // The camera rotation that the move stick's directions refer to.
    glm::quat SteeringView() const;
    // Turns the player's character towards the beginning of the path to `in_goal`, and puts the camera behind
    // the character.
    void ShowWay(glm::vec3 in_goal);
    // Moves the camera to this place. The camera then turns to its target: gradually, or at once if
    // `in_damped` is false.
    void SetCameraPos(const Transform& in_place, bool in_damped);

    // Settings

    // `in_speed_id` selects one of the horizontal speeds in the parameters.
    void SetCameraparameter(const CameraParameters& in_param, int in_speed_id);
    void SetCameraXAxisSpeed(int in_speed_id);
    // Blends to new settings along their curve `blend_time`. If that curve has no keys, nothing changes.
    void CameraParamChange(const CameraParameters& in_param);
    void CameraRigRadiusChange(const BattleCameraDistanceSetting::CameraRigRadius& in_rig,
                               const Curve& in_blend);
    // Change the field of view to `in_fov` degrees within `in_time` seconds. EndChangeFOV restores the field
    // of view of the settings.
    void StartChangeFOV(float in_fov, float in_time);
    void EndChangeFOV(float in_time);
    // Replaces the damping of the camera's rotation by these curves for `in_time` seconds.
    void StartDamping(Curve in_horizontal, Curve in_vertical, float in_time);
    void SetDamping(float in_damping);

    // Lock-on

    // Loads the lock-on marker. StartLockOn does nothing without it.
    Task<> CreateLockOnMarkerUI();
    void DeleteLockOnMarkerUI();
    void StartLockOn(PawnObject& in_pawn);
    void StartLockOn(SceneObject& in_target);
    void EndLockOn();
    bool IsLookOn() const;
    // The lock-on point (GetLookOnTarget) is a child of the locked-on object or, without a lock-on, of the
    // player's character. IsLockOnParent returns whether `in_object` is this parent.
    bool IsLockOnParent(const SceneObject& in_object) const;
    const Ref<SceneObject>& GetLookOnTarget() const { return camera_lock_on_obj; }
    // The locked-on object; without a lock-on, the player's character.
    SceneObject* GetLookOnTargeParent() const;
    // The scene object of the virtual camera for lock-ons; may be null.
    SceneObject* GetLockOnCamera() const;

    // Battles, paths, blends and effects

    // BattleStart remembers the field's camera settings, and BattleEnd restores them.
    void BattleStart();
    void BattleEnd();
    // Moves the camera along this path instead of around the character.
    void SetDollyCameraparameter(CameraPath& in_path);
    void ResetDollyCamera();
    // Sets how the picture changes from one virtual camera to another.
    void SetBlend(CameraBrain::Blend in_blend) { brain->defaultBlend = std::move(in_blend); }
    void SetBlendStyle(CameraBrain::BlendStyle in_style) { brain->defaultBlend.style = in_style; }
    void SetBlendTime(float in_time) { brain->defaultBlend.seconds = in_time; }
    void ResetBlendTime() { SetBlendTime(default_blend_time); }
    // Sets whether a virtual camera that takes over starts at the previous camera's position.
    void SetInheritPosition(bool in_inherit);
    // If another virtual camera takes over in this frame or the next, the view moves from the old camera to
    // the new camera in `in_blend_time` seconds. The new camera doesn't inherit the old camera's position.
    void ChangeOnce(float in_blend_time) { AwaitChange(in_blend_time).Forget(); }
    void ChangeOnce() { ChangeOnce(default_blend_time); }
    // Shakes the camera, except during the cooldown of the last shake.
    void StartCameraShake(const BattleCameraShakeSettingData& in_setting);
    void MotionBlur(bool in_enable, std::shared_ptr<EffectsProfile> in_profile);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override { KeepSteeringView(); }

private:
    // Makes `anchor` a child of `parent`. Creates the anchor if it doesn't exist any more.
    void Anchor(Ref<SceneObject>& anchor, const char* name, SceneObject& parent);
    // Applies all settings except the angles, which the player controls.
    void ApplyRig(const CameraParameters& param);
    void ApplyDamping();
    std::vector<Ref<SVCameraComposer>> Composers() const;
    void StartParameterChange(CameraParameters from, CameraParameters to, Curve curve);
    Task<> ChangeParameters(CameraParameters from, CameraParameters to, Curve curve);
    Task<> ChangeFOV(float from, float to, float seconds);
    Task<> AwaitChange(float in_blend_time);
    Task<> EaseDamping(Curve horizontal, Curve vertical, float seconds);
    void LockOn(SceneObject& target, SceneObject* marked);
    // Turns the lock-on camera until the enemy is well in view.
    void FaceEnemy(float seconds);
    bool IsInput() const;
    // Keeps the character's direction when another camera takes over: the stick refers to the view before the
    // change until it is released or pushed elsewhere.
    void KeepSteeringView();
    // Returns to the orbiting camera if the player's character is far from the camera's path.
    void LeaveRail();
    // Returns the camera input that brings a near enemy into view during a battle: towards the enemy, or
    // sideways if the player's character hides the enemy. 0 if no turn is needed.
    float TurnToEnemy() const;

    Ref<SceneObject> target_object;
    // The points that the virtual cameras follow and look at. Each is a child of the object that it marks.
    Ref<SceneObject> camera_target_obj, camera_lookat_obj, camera_lock_on_obj;
    // The point at which the lock-on camera looks. It lies in the direction `lock_on_heading` (in degrees)
    // from the player's character.
    Ref<SceneObject> lock_on_view;
    float lock_on_heading = 0;
    Ref<VirtualCamera> lock_on_camera;
    glm::vec3 look_at_offset = {0, 0, 0};
    bool is_Fixed = false;
    CameraParameters cemra_param;
    // The settings that the camera will have when the present change is complete.
    CameraParameters goal_camera_param;
    // The field's camera settings, stored during a battle and restored after it.
    std::optional<CameraParameters> field_camera_param;
    int rotation_speed_camera_id = 0;
    float default_blend_time = 0;
    WorldSpaceUI::ObjectDataPtr lock_on_marker_obj_data;
    Ref<LockOnMarker> lock_on_marker;
    float current_camera_shake_cool_time = 0;
    // Virtual camera and rotation in the previous frame.
    Ref<VirtualCamera> live_camera;
    glm::quat view = {1, 0, 0, 0};
    // After a change to another camera, the move stick's directions still refer to this older camera
    // rotation. Empty while the directions refer to the current rotation.
    std::optional<glm::quat> steering_view;
    // The stick's direction when `steering_view` was stored. `steering_view` is cleared when the player moves
    // the stick to another direction.
    glm::vec2 steering_direction = {0, 0};
    // Seconds since the player last turned the camera.
    float untouched_time = 0;
    LatestRequest camera_param_change_routine, change_fov_routine, damping_routine, change_routine;
    // Set by StartChangeFOV. While this is true, a gradual change of the camera's settings doesn't change the
    // field of view.
    bool is_fov_changed = false;
};

}
