/*
 * Chooses what the player sees by giving one virtual camera a higher priority than the other, or
 * by enabling the path camera instead. The virtual cameras follow anchor objects, so a new target
 * means moving an anchor to another parent. Each frame OnFrame turns the stick into axis input or
 * turns the lock-on view, and the late frame then settles which rotation the move stick refers to.
 * Settings pass through ApplyRig, and gradual changes are tasks that check after each frame
 * whether they may go on. SetTarget must come before CreateLockOnMarkerUI, and the marker must be
 * loaded before a lock-on can start.
 */
#include "game/field/main/CameraController.h"

#include "engine/core/RunLocal.h"
#include "engine/navigation/NavMesh.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/ui/LockOnMarker.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/main/SVCameraComposer.h"
#include "game/field/main/SVCameraFramingTransposer.h"
#include "game/platform/GameDefine.h"
#include "game/world/PawnObject.h"

namespace solvane {

// One below the shown camera's priority. LockOn and EndLockOn swap the two values, and IsLookOn
// reads the result.
static constexpr int standby_priority = GameDefine::MAIN_CAMERA_PRIORITY - 1;

void CameraController::OnCreate() {
    // Keep the template's blend time, because SetBlendTime overwrites it in the brain and
    // ResetBlendTime needs it again.
    if (brain) default_blend_time = brain->defaultBlend.seconds;
    if (!free_look_camera) return;
    free_look_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY;
    // Without this template `lock_on_camera` stays null, and LockOn then returns at once.
    if (!lock_on_camera_obj) return;
    lock_on_camera = lock_on_camera_obj->Instantiate(object()).Get<VirtualCamera>();
    lock_on_camera->priority = standby_priority;
    lock_on_view = &object().AddChild("lock_on_view");
    // The lock-on camera looks at this point and not at the enemy itself. FaceEnemy moves the
    // point, and so decides how fast the view turns.
    lock_on_camera->lookAt = lock_on_view;
}

// Target and rotation

void CameraController::Anchor(Ref<SceneObject>& anchor, const char* name, SceneObject& parent) {
    // An existing anchor is moved, not replaced, so that cameras which already follow it need no
    // update. Every anchor gets the same `look_at_offset`, even one on an enemy, so the offset
    // must be set before this call.
    if (!anchor) anchor = &parent.AddChild(name);
    anchor->SetParent(&parent, false);
    anchor->transform.SetLocalPosition(look_at_offset);
}

void CameraController::SetTarget(Ref<SceneObject> in_target, glm::vec3 in_look_at_offset,
                                 bool in_reset_rotation) {
    if (is_Fixed || !free_look_camera || !in_target) return;
    target_object = in_target;
    look_at_offset = in_look_at_offset;
    Anchor(camera_target_obj, "camera_target_obj", *in_target);
    free_look_camera->follow = camera_target_obj;
    if (lock_on_camera) {
        lock_on_camera->follow = camera_target_obj;
        // During a lock-on this anchor belongs to the enemy. Moving it here would make the view
        // turn towards the player's own character.
        if (!IsLookOn()) Anchor(camera_lock_on_obj, "camera_lock_on_obj", *in_target);
    }
    SetLookAt(*in_target);
    if (in_reset_rotation) ResetCameraRotation();
}

void CameraController::SetTarget(Ref<SceneObject> in_target, bool in_fixed) {
    // Set before the checks, so that a call without a target can still lock or release the target.
    // `target_object` keeps its value: ResetCameraRotation, ShowWay and EndLockOn go on using the
    // earlier object.
    is_Fixed = in_fixed;
    if (!free_look_camera || !in_target) return;
    Anchor(camera_target_obj, "camera_target_obj", *in_target);
    SetLookAt(*in_target);
}

void CameraController::SetLookAt(SceneObject& in_target) {
    if (!free_look_camera) return;
    Anchor(camera_lookat_obj, "camera_look_at_obj", in_target);
    free_look_camera->lookAt = camera_lookat_obj;
}

void CameraController::SetLookAt(SceneObject& in_target, float in_damping) {
    if (!free_look_camera) return;
    // End a running EaseDamping first, as its next frame would overwrite the fixed value.
    damping_routine.Clear();
    SetDamping(in_damping);
    SetLookAt(in_target);
}

void CameraController::SetLookAtFormTime(SceneObject& in_target, Curve in_damping, float in_time) {
    if (!free_look_camera) return;
    // The same curve serves both directions. After `in_time` seconds EaseDamping restores the
    // damping of the settings.
    StartDamping(in_damping, in_damping, in_time);
    SetLookAt(in_target);
}

void CameraController::ResetCameraRotation() {
    constexpr float camera_pos_offset = 2;
    if (!free_look_camera || !camera_target_obj || !target_object) return;
    const Transform& target = target_object->transform;
    free_look_camera->ForcePosition(
        camera_target_obj->transform.Position() - target.Forward() * camera_pos_offset, target.Rotation());
    // Skip the damping once, so that the camera jumps to the new position.
    free_look_camera->SetPreviousState(false);
    // The angles come last, so that they end at the defaults of the settings, whatever the forced
    // position did to the axes.
    free_look_camera->yAxis.value = cemra_param.y_axis.default_value;
    free_look_camera->xAxis.value = cemra_param.x_axis.default_value;
}

void CameraController::ShowWay(glm::vec3 in_goal) {
    // Look at the first corner of the path that is more than `ahead` metres away. Turn `aside` degrees away
    // from this corner, so that the character doesn't hide the way.
    constexpr float ahead = 4, aside = -6;
    if (!target_object) return;
    const glm::vec3 from = target_object->transform.Position();
    const auto corners = NavMesh::FindPath(from, in_goal).corners;
    const auto turn =
        std::ranges::find_if(corners, [&](glm::vec3 corner) { return glm::distance(corner, from) > ahead; });
    // For corners 0, 2.5 and 6 metres away, this picks the one at 6. If no corner is far enough,
    // or there is no path, the goal itself gives the direction. The height is dropped, so that the
    // character turns but doesn't tilt.
    const glm::vec3 way = ((turn == corners.end() ? in_goal : *turn) - from) * glm::vec3(1, 0, 1);
    // A goal nearly underfoot gives no useful direction, so the character and the camera stay as
    // they are.
    if (glm::length(way) < 1) return;
    target_object->transform.SetRotation(LookRotation(way) * FromDegrees({0, aside, 0}));
    ResetCameraRotation();
}

glm::quat CameraController::SteeringView() const {
    // `main_camera` is read even when `steering_view` has a value, so it must exist.
    return steering_view.value_or(main_camera->transform().Rotation());
}

// Compares directions without normalizing them: the angle must be below 25 degrees, whose cosine
// is about 0.906. For (0, 1) and (0.4, 0.9) the dot product 0.9 exceeds 0.985 * 0.906 = 0.893, so
// they match. A zero vector matches nothing, which is how a released stick ends the old steering
// view.
static bool IsAboutSame(glm::vec2 one, glm::vec2 other) {
    constexpr float most = glm::radians(25.0f);
    const float lengths = glm::length(one) * glm::length(other);
    return lengths > 0 && glm::dot(one, other) > lengths * std::cos(most);
}

// The result gets shorter when the camera looks steeply up or down. That doesn't matter to
// IsAboutSame, which allows for the lengths.
static glm::vec2 GroundDirection(glm::quat view) {
    const glm::vec3 forward = view * glm::vec3(0, 0, 1);
    return {forward.x, forward.z};
}

void CameraController::KeepSteeringView() {
    const auto hud = PlayerUI::instance();
    if (!hud || !main_camera || !brain || !brain->LiveCamera()) return;
    const glm::vec2 stick(hud->move_horizontal, hud->move_vertical);
    const auto& live = brain->LiveCamera();
    // Both exchanges run in every frame, even if the stick is at rest. Otherwise `before` could be
    // older than the previous frame when the camera changes.
    const glm::quat before = std::exchange(view, main_camera->transform().Rotation());
    const bool is_other_camera = std::exchange(live_camera, live) != live;
    // This test comes first, so a released or redirected stick wins over a camera change in the
    // same frame. If the stick is held and the new camera looks 90 degrees to the side, `before`
    // is stored and the character runs straight on.
    if (!IsAboutSame(stick, steering_direction))
        steering_view.reset();
    else if (is_other_camera && !steering_view)
        steering_view = before;
    else if (steering_view && free_look_camera && live == free_look_camera) {
        // When the player turns the camera, turn `steering_view` by the same angle.
        const float speed = -hud->GetCameraHorizontal() * free_look_camera->xAxis.maxSpeed;
        // The sign matches the axis input that OnFrame sets. With the stick at 0.5 and a top speed
        // of 120, the view turns by -60 degrees per second, which is -1 degree in a frame of 1/60
        // second. Multiplying from the left turns it around the vertical axis of the world and
        // keeps its tilt.
        steering_view = FromDegrees({0, speed * float(Time::Delta()), 0}) * *steering_view;
    }
    // Stop using `steering_view` once the camera looks in about the same direction. Check both the new camera
    // and the displayed view (`view`), because the view reaches the new camera only after a blend.
    const auto agrees = [&](glm::quat shown) {
        return IsAboutSame(GroundDirection(*steering_view), GroundDirection(shown));
    };
    if (steering_view && agrees(view) && agrees(live->transform().Rotation())) steering_view.reset();
    // While no old view is in use, the reference follows the stick, so a slow turn of the stick is
    // never compared with an outdated direction. It stays fixed once a view is stored.
    if (!steering_view) steering_direction = stick;
}

void CameraController::SetCameraPos(const Transform& in_place, bool in_damped) {
    if (!free_look_camera) return;
    free_look_camera->ForcePosition(in_place.Position(), in_place.Rotation());
    free_look_camera->SetPreviousState(in_damped);
}

// Settings

void CameraController::SetCameraparameter(const CameraParameters& in_param, int in_speed_id) {
    // The goal is set too, since these settings apply at once. Both are stored even without a
    // camera.
    cemra_param = goal_camera_param = in_param;
    rotation_speed_camera_id = in_speed_id;
    // Must come before ApplyRig, which leaves the field of view alone while this is true.
    is_fov_changed = false;
    if (!free_look_camera) return;
    free_look_camera->xAxis.value = cemra_param.x_axis.default_value;
    free_look_camera->yAxis.value = cemra_param.y_axis.default_value;
    ApplyRig(cemra_param);
}

void CameraController::ApplyRig(const CameraParameters& param) {
    // Store the settings first: SetCameraXAxisSpeed and ApplyDamping below read them from
    // `cemra_param`. `goal_camera_param` is left alone, because ChangeParameters also passes
    // intermediate settings to this function.
    cemra_param = param;
    if (!free_look_camera) return;
    CameraAxis& x = free_look_camera->xAxis;
    x.accelTime = param.x_axis.AccelTime;
    x.decelTime = param.x_axis.DeclelTime;
    SetCameraXAxisSpeed(rotation_speed_camera_id);
    CameraAxis& y = free_look_camera->yAxis;
    y.maxSpeed = param.y_axis.Speed;
    y.accelTime = param.y_axis.AccelTime;
    y.decelTime = param.y_axis.DeclelTime;
    const CameraOrbit orbits[] = {param.TopRig, param.MiddleRig, param.BottomRig};
    const auto zones = param.GetDeadZoneDataList();
    const auto composers = Composers();
    // Orbits, dead zones, rigs and composers share one order: top, middle, bottom. A rig without a
    // composer still gets its orbit.
    for (size_t ring = 0; ring < zones.size(); ++ring) {
        free_look_camera->rigs[ring].height = orbits[ring].height;
        free_look_camera->rigs[ring].radius = orbits[ring].radius;
        if (!composers[ring]) continue;
        composers[ring]->m_DeadZoneWidth = zones[ring].dead_zone_width;
        composers[ring]->m_DeadZoneHeight = zones[ring].dead_zone_height;
    }
    if (!is_fov_changed) free_look_camera->lens.fieldOfView = param.fov;
    ApplyDamping();
}

void CameraController::SetCameraXAxisSpeed(int in_speed_id) {
    if (!free_look_camera) return;
    // Remember the choice, so that ApplyRig can select the same speed again from new settings.
    rotation_speed_camera_id = in_speed_id;
    free_look_camera->xAxis.maxSpeed = cemra_param.x_axis.GetSpeed(in_speed_id);
}

// The composers of the top, middle and bottom rig; null for a rig without a composer.
std::vector<Ref<SVCameraComposer>> CameraController::Composers() const {
    // Callers must check `free_look_camera` first. A rig without a composer keeps its place in the
    // list, so that indexes still match the rigs.
    std::vector<Ref<SVCameraComposer>> composers;
    for (const FreeLookCamera::Rig& rig : free_look_camera->rigs)
        composers.push_back(rig.object ? rig.object->Get<SVCameraComposer>() : nullptr);
    return composers;
}

void CameraController::ApplyDamping() {
    const CameraDampingData& damping = cemra_param.damping;
    const CameraDampingData::DampimgData rings[] = {damping.top_rig, damping.middle_rig, damping.bottom_rig};
    const auto composers = Composers();
    for (size_t ring = 0; ring < composers.size(); ++ring) {
        free_look_camera->rigs[ring].yDamping = rings[ring].y_damping;
        free_look_camera->rigs[ring].zDamping = rings[ring].z_damping;
        if (!composers[ring]) continue;
        composers[ring]->m_HorizontalDamping = rings[ring].horizontal_damping;
        composers[ring]->m_VerticalDamping = rings[ring].vartial_damping;
    }
}

// Changes only how the camera turns to its target, not the damping of its position. The value
// lasts until the next ApplyDamping, for example through ApplyRig.
void CameraController::SetDamping(float in_damping) {
    if (!free_look_camera) return;
    for (const auto& composer : Composers())
        if (composer) composer->m_HorizontalDamping = composer->m_VerticalDamping = in_damping;
}

void CameraController::StartDamping(Curve in_horizontal, Curve in_vertical, float in_time) {
    if (free_look_camera) EaseDamping(std::move(in_horizontal), std::move(in_vertical), in_time).Forget();
}

Task<> CameraController::EaseDamping(Curve horizontal, Curve vertical, float seconds) {
    // The loop includes time 0, so the curves take effect at least once even if `seconds` is 0.
    for (float time = 0; time <= seconds; time += Time::Delta()) {
        for (const auto& composer : Composers()) {
            if (!composer) continue;
            composer->m_HorizontalDamping = horizontal.At(time);
            composer->m_VerticalDamping = vertical.At(time);
        }
        // The camera may be removed during the wait, so check it again before the next use. A task
        // that is ended here doesn't restore the damping, as that would undo what replaced it.
        if (!co_await damping_routine.Await(NextFrame()) || !free_look_camera) co_return;
    }
    ApplyDamping();
}

void CameraController::CameraParamChange(const CameraParameters& in_param) {
    // Starts from the settings in use now, which may be halfway through an earlier change, so the
    // orbits don't jump.
    StartParameterChange(cemra_param, in_param, in_param.blend_time);
}

void CameraController::CameraRigRadiusChange(const BattleCameraDistanceSetting::CameraRigRadius& in_rig,
                                             const Curve& in_blend) {
    // This function also runs when an enemy dies after the battle's end. `field_camera_param` is empty then,
    // and the field's camera settings must not change.
    if (!free_look_camera || !field_camera_param) return;
    // An earlier gradual change may still be running. So copy the settings with which that change will end,
    // and replace only the orbits and the camera's direction.
    CameraParameters to = goal_camera_param;
    // ChangeParameters sets the angles to these defaults when it begins. With the present angles
    // as defaults, the view doesn't turn when only the distance should change.
    to.x_axis.default_value = free_look_camera->xAxis.value;
    to.y_axis.default_value = free_look_camera->yAxis.value;
    to.TopRig = {in_rig.top.height, in_rig.top.radius};
    to.MiddleRig = {in_rig.middle.height, in_rig.middle.radius};
    to.BottomRig = {in_rig.bottom.height, in_rig.bottom.radius};
    StartParameterChange(cemra_param, std::move(to), in_blend);
}

// Both settings are passed as copies. Callers pass `cemra_param` as `from`, and ApplyRig
// overwrites that field in each frame of the change.
void CameraController::StartParameterChange(CameraParameters from, CameraParameters to, Curve curve) {
    // Two changes at once would overwrite each other's orbits in every frame, so the earlier one
    // ends here.
    camera_param_change_routine.Clear();
    if (!curve.keys.empty()) ChangeParameters(std::move(from), std::move(to), std::move(curve)).Forget();
}

// Linear: a radius from 4 to 8 with part 0.25 gives 5. The part isn't clamped, so a curve that
// rises above 1 carries the orbit past its goal for a moment.
static CameraOrbit Mix(CameraOrbit from, CameraOrbit to, float part) {
    return {glm::mix(from.height, to.height, part), glm::mix(from.radius, to.radius, part)};
}

// Changes the orbits and the field of view gradually, and all other settings immediately.
Task<> CameraController::ChangeParameters(CameraParameters from, CameraParameters to, Curve curve) {
    const double begin = Time::Now();
    // This also sets the angles. The loop below doesn't, because the player may turn the camera meanwhile.
    SetCameraparameter(to, rotation_speed_camera_id);
    // The time left comes from the clock, so frame lengths don't add up to an error. In a change
    // of 2 seconds, 1.5 are left after 0.5, and the curve is read at 0.5. The first pass runs
    // before any wait and puts the orbits back near their start.
    for (float left = curve.Length(); left > 0; left = curve.Length() - float(Time::Now() - begin)) {
        const float part = curve.At(curve.Length() - left);
        CameraParameters now = to;
        now.TopRig = Mix(from.TopRig, to.TopRig, part);
        now.MiddleRig = Mix(from.MiddleRig, to.MiddleRig, part);
        now.BottomRig = Mix(from.BottomRig, to.BottomRig, part);
        // The field of view changes only in the last `fov_blend_time` seconds.
        const float wide = to.fov_blend_time > 0 ? 1 - left / to.fov_blend_time : 0;
        // With `fov_blend_time` 0.5 and a change from 60 to 40 degrees, 0.75 seconds before the
        // end gives -0.5, clamped to 0, so 60 remains. At 0.25 seconds before the end it is 50.
        // With a blend time of 0 the value changes only after the loop.
        now.fov = glm::mix(from.fov, to.fov, std::clamp(wide, 0.0f, 1.0f));
        ApplyRig(now);
        if (!co_await camera_param_change_routine.Await(NextFrame()) || !free_look_camera) co_return;
    }
    // The last pass usually falls a little before the end, and the curve needn't end at 1. This
    // sets the exact goal.
    ApplyRig(to);
}

void CameraController::StartChangeFOV(float in_fov, float in_time) {
    if (free_look_camera) ChangeFOV(cemra_param.fov, in_fov, in_time).Forget();
}

void CameraController::EndChangeFOV(float in_time) {
    // Starts from the value on screen, so ending a half-finished change doesn't make the picture
    // jump.
    if (free_look_camera && is_fov_changed)
        ChangeFOV(free_look_camera->lens.fieldOfView, cemra_param.fov, in_time).Forget();
}

Task<> CameraController::ChangeFOV(float from, float to, float seconds) {
    is_fov_changed = true;
    // Unscaled time keeps the pace when the game's time is slowed. If `seconds` is 0 the loop is
    // skipped, so nothing is divided by 0 and the new value applies at once.
    for (float time = 0; time < seconds; time += Time::UnscaledDelta()) {
        free_look_camera->lens.fieldOfView = glm::mix(from, to, time / seconds);
        if (!co_await change_fov_routine.Await(NextFrame()) || !free_look_camera) co_return;
    }
    free_look_camera->lens.fieldOfView = to;
}

// Lock-on

Task<> CameraController::CreateLockOnMarkerUI() {
    const auto hud = PlayerUI::instance();
    if (!hud || !hud->world_space_ui || !camera_target_obj) co_return;
    const auto made =
        co_await hud->world_space_ui->CreateFollwingUI("Main/Battle/LockOnMarkerUI", camera_target_obj, {});
    if (!made) co_return;
    // Remove the old marker only after the new one has loaded. If loading fails, the old one stays
    // in use.
    DeleteLockOnMarkerUI();
    made->following = false;
    // Keep the marker when its target is removed, as it will mark the next target.
    made->no_following_target_desroy = false;
    lock_on_marker_obj_data = made;
    lock_on_marker = made->created_object->Get<LockOnMarker>();
}

void CameraController::DeleteLockOnMarkerUI() {
    const auto hud = PlayerUI::instance();
    if (lock_on_marker_obj_data && hud && hud->world_space_ui)
        hud->world_space_ui->deleteUI(lock_on_marker_obj_data);
    // Cleared even if the HUD is already gone. From here on LockOn does nothing until a new marker
    // has loaded.
    lock_on_marker_obj_data = nullptr;
    lock_on_marker = nullptr;
}

void CameraController::StartLockOn(PawnObject& in_pawn) {
    // The marker sits on the chest, while the camera's anchor is a child of the pawn's own object.
    // IsLockOnParent therefore compares with that object, not with the bone.
    LockOn(in_pawn.object(), in_pawn.GetBoneTransform(HumanBone::Chest));
}

void CameraController::StartLockOn(SceneObject& in_target) { LockOn(in_target, &in_target); }

// 0 degrees is along +z and 90 along +x. FaceEnemy relies on this when it turns the heading back
// into a point with sine and cosine.
static float HeadingOf(glm::vec3 way) { return glm::degrees(std::atan2(way.x, way.z)); }

static bool IsSteered() {
    const auto hud = PlayerUI::instance();
    return hud && (hud->move_horizontal != 0 || hud->move_vertical != 0);
}

// How many degrees per second the camera must turn to keep an enemy visible. `way` leads from the player's
// character to the enemy, and `heading` is the camera's direction in degrees.
static float TurnFor(glm::vec3 way, float heading) {
    constexpr float quickest = 75, softly = 25, haste = 4, apart = 0.5f;
    const float distance = std::hypot(way.x, way.z);
    // The remainder picks the shorter way round: for an enemy at 10 degrees and a heading of 350,
    // -340 becomes 20. The heading may therefore grow beyond 360.
    const float off = std::remainder(HeadingOf(way) - heading, 360.0f), side = std::abs(off);
    // An enemy up to `in_sight` degrees to the side counts as in view. This limit is wider for near enemies
    // than for distant enemies.
    const float in_sight = glm::mix(65.0f, 25.0f, std::clamp((distance - 1.5f) / 3.5f, 0.0f, 1.0f));
    // Half the angle that the character covers: about 5.7 degrees at 5 metres. The lower limit for
    // the distance caps it at 30 degrees and prevents a division by 0 when both stand on the same
    // spot. An enemy 2 degrees to the side at 5 metres makes the camera turn away at about 15
    // degrees per second.
    const float hidden = glm::degrees(std::asin(apart / std::max(distance, 2 * apart)));
    // The turn slows down near the limit, so it ends softly. At 5 metres the limit is 25 degrees:
    // an enemy at 40 gives 4 * 15 = 60 degrees per second, and one at 50 would give 100, capped to
    // 75.
    if (side > in_sight) return std::copysign(std::min(quickest, haste * (side - in_sight)), off);
    // If the character hides the enemy, turn the camera until the enemy is visible. Don't do this while the
    // player moves the character, which would then run in a curve.
    return side < hidden && !IsSteered() ? std::copysign(std::min(softly, haste * (hidden - side)), -off) : 0;
}

void CameraController::FaceEnemy(float seconds) {
    constexpr float beyond = 3;
    if (!camera_target_obj || !camera_lock_on_obj || !lock_on_view) return;
    const glm::vec3 from = camera_target_obj->transform.Position();
    // With 0 seconds the heading stays, and only the point is placed anew.
    lock_on_heading += seconds * TurnFor(camera_lock_on_obj->transform.Position() - from, lock_on_heading);
    const float angle = glm::radians(lock_on_heading);
    // Only the direction of this point matters. It has the height of the followed anchor, so a
    // tall or flying enemy doesn't tilt the view.
    lock_on_view->transform.SetPosition(from + beyond * glm::vec3(std::sin(angle), 0, std::cos(angle)));
}

void CameraController::LockOn(SceneObject& target, SceneObject* marked) {
    if (!lock_on_camera || !lock_on_marker_obj_data || !lock_on_marker) return;
    // Must come before Anchor, after which the target is always the parent. Locking on to the same
    // target again doesn't restart the marker.
    if (!IsLockOnParent(target)) {
        lock_on_marker_obj_data->following_target = marked;
        lock_on_marker->StartLookOn();
    }
    Anchor(camera_lock_on_obj, "camera_lock_on_obj", target);
    // Must come before the priorities change, because IsLookOn reads them. A new lock-on starts
    // from the present view, while a switch between enemies continues from the old heading.
    if (!IsLookOn() && main_camera) lock_on_heading = HeadingOf(main_camera->transform().Forward());
    // Puts the point in place before the lock-on camera takes over, so that it doesn't start with
    // an outdated direction.
    FaceEnemy(0);
    lock_on_marker_obj_data->following = true;
    lock_on_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY;
    free_look_camera->priority = standby_priority;
}

void CameraController::EndLockOn() {
    // Read this before the priorities change below. The marker's ending is then played only if
    // there was a lock-on.
    const bool was_locked = IsLookOn();
    if (lock_on_marker_obj_data) lock_on_marker_obj_data->following = false;
    if (lock_on_camera) {
        // Back to the player's character, so that the enemy no longer counts as locked on and a
        // later lock-on to it starts the marker again.
        if (target_object) Anchor(camera_lock_on_obj, "camera_lock_on_obj", *target_object);
        lock_on_camera->priority = standby_priority;
    }
    if (free_look_camera) free_look_camera->priority = GameDefine::MAIN_CAMERA_PRIORITY;
    // Lets the orbiting camera continue from where the lock-on camera was, even if AwaitChange has
    // just switched this off.
    SetInheritPosition(true);
    if (lock_on_marker && was_locked) lock_on_marker->EndLookOn();
}

bool CameraController::IsLookOn() const {
    return lock_on_camera && lock_on_camera->priority == GameDefine::MAIN_CAMERA_PRIORITY;
}

bool CameraController::IsLockOnParent(const SceneObject& in_object) const {
    return GetLookOnTargeParent() == &in_object;
}

SceneObject* CameraController::GetLookOnTargeParent() const {
    return camera_lock_on_obj ? camera_lock_on_obj->Parent() : nullptr;
}

SceneObject* CameraController::GetLockOnCamera() const {
    return lock_on_camera ? &lock_on_camera->object() : nullptr;
}

void CameraController::SetInheritPosition(bool in_inherit) {
    if (free_look_camera) free_look_camera->inheritsPosition = in_inherit;
    if (lock_on_camera) lock_on_camera->inheritsPosition = in_inherit;
}

Task<> CameraController::AwaitChange(float in_blend_time) {
    SetInheritPosition(false);
    SetBlendTime(in_blend_time);
    // Wait until the next frame is over: the virtual cameras of a scene are removed one frame after the scene
    // has closed.
    for (int frame = 0; frame < 2; ++frame)
        if (!co_await change_routine.Await(NextFrame())) co_return;
    // The object may be removed during the wait, and its cameras must not be used then.
    if (IsDestroyed()) co_return;
    SetInheritPosition(true);
    ResetBlendTime();
}

// Battles, paths and effects

void CameraController::BattleStart() {
    // Remember the field's camera settings for BattleEnd. Use `goal_camera_param`, not the current settings:
    // shortly after an earlier battle, the camera is still changing back to the field's settings.
    if (!field_camera_param) field_camera_param = goal_camera_param;
}

void CameraController::BattleEnd() {
    // The change gets its own copy of the settings, so the reset below can't affect it. After the
    // reset, CameraRigRadiusChange does nothing until the next battle.
    if (field_camera_param) CameraParamChange(*field_camera_param);
    field_camera_param.reset();
    if (IsLookOn()) EndLockOn();
}

void CameraController::SetDollyCameraparameter(CameraPath& in_path) {
    if (!tracked_dolly || !free_look_camera) return;
    // The path camera takes over by being the enabled one, not through priorities. The blend time
    // of 0 below makes this a cut, while ResetDollyCamera returns with the default blend.
    free_look_camera->SetEnabled(false);
    tracked_dolly->object().GetRequired<PathBody>().path = &in_path;
    tracked_dolly->follow = tracked_dolly->lookAt = camera_target_obj;
    tracked_dolly->SetEnabled(true);
    SetBlendTime(0);
}

void CameraController::ResetDollyCamera() {
    if (tracked_dolly) tracked_dolly->SetEnabled(false);
    if (free_look_camera) free_look_camera->SetEnabled(true);
    ResetBlendTime();
}

void CameraController::StartCameraShake(const BattleCameraShakeSettingData& in_setting) {
    if (current_camera_shake_cool_time > 0) return;
    // The cooldown starts even if the camera shown now can't shake, so the request isn't made up
    // for after the next camera change.
    current_camera_shake_cool_time = in_setting.cool_time;
    if (!brain || !brain->LiveCamera() || !brain->LiveCamera()->shakes) return;
    // A randomized shake starts at a point from 0 up to 10 that depends on the clock: 12.5 seconds
    // give 87.5, and so 7.5.
    brain->Shake({.noise = BattleManager::instance()->battle_data_assessor->GetCameraBaseNoise(in_setting.id),
                  .amplitude = float(in_setting.amplitude_gain),
                  .frequency = float(in_setting.frequency_gain),
                  // Don't use Random here, as shakes would then change the random numbers that battles get.
                  .start = in_setting.randomize ? float(std::fmod(Time::Now() * 7, 10)) : 0,
                  .sustain = in_setting.sustain_time,
                  .decay = in_setting.decay,
                  .velocity = in_setting.velocity});
}

void CameraController::MotionBlur(bool in_enable, std::shared_ptr<EffectsProfile> in_profile) {
    if (!post_process_camera) return;
    if (post_process_settings) {
        // The profile is replaced before the effects are switched, so the old one doesn't show
        // when they come on.
        post_process_settings->profile = std::move(in_profile);
        post_process_settings->SetEnabled(in_enable);
    }
    post_process_camera->object().SetActive(in_enable);
}

// Reads what the axes hold now. OnFrame asks right after it has stored the stick's input, so the
// automatic turn of the previous frame doesn't count as the player's.
bool CameraController::IsInput() const {
    return free_look_camera && (free_look_camera->xAxis.input != 0 || free_look_camera->yAxis.input != 0);
}

float CameraController::TurnToEnemy() const {
    constexpr float near = 6;
    const auto battle = BattleManager::instance();
    const auto player = target_object ? target_object->Get<PawnObject>() : nullptr;
    if (!battle || !battle->IsBattleState() || !player || !main_camera) return 0;
    const auto enemy =
        Battle::BattleUtility::GetLookAtEnemyPawn(ObjectGroup::Player, *player, near, 360, false);
    if (!enemy) return 0;
    const glm::vec3 way = enemy->transform().Position() - player->transform().Position();
    // Don't turn towards an enemy from which the player runs away. The player must see the way ahead, and
    // would run in circles if the camera turned.
    if (IsSteered() && glm::dot(player->transform().Forward(), way) < 0) return 0;
    // The axis expects a share of its top speed, not degrees: 60 degrees per second at a top speed
    // of 120 become 0.5.
    return TurnFor(way, HeadingOf(main_camera->transform().Forward())) / free_look_camera->xAxis.maxSpeed;
}

void CameraController::LeaveRail() {
    constexpr float near = 7;
    if (!tracked_dolly || !tracked_dolly->Enabled() || !tracked_dolly->follow) return;
    const auto& path = tracked_dolly->object().GetRequired<PathBody>().path;
    const glm::vec3 place = tracked_dolly->follow->transform.Position();
    const glm::vec3 way = path ? path->At(path->Nearest(place)) - place : glm::vec3(0);
    // Height is ignored. A character 5 metres away along both x and z is about 7.07 metres from
    // the path, so the orbiting camera returns. Without a path the distance is 0, and the path
    // camera stays.
    if (std::hypot(way.x, way.z) > near) ResetDollyCamera();
}

void CameraController::OnFrame() {
    LeaveRail();
    // Counted before the check for the HUD, so the cooldown also runs while there is none.
    current_camera_shake_cool_time = std::max(0.0f, current_camera_shake_cool_time - Time::Delta());
    const auto hud = PlayerUI::instance();
    if (!free_look_camera || !hud) return;
    free_look_camera->xAxis.input = -hud->GetCameraHorizontal();
    free_look_camera->yAxis.input = hud->GetCameraVertical();
    constexpr float own_look = 2;
    untouched_time = IsInput() ? 0 : untouched_time + Time::Delta();
    if (!IsLookOn()) {
        // Replaces the stick's zero input only after more than 2 seconds without camera input, so
        // the camera doesn't work against a player who has just turned it.
        if (untouched_time > own_look) free_look_camera->xAxis.input = TurnToEnemy();
        return;
    }
    const bool isTargetGone = lock_on_marker_obj_data && !lock_on_marker_obj_data->following_target;
    // Any camera input ends the lock-on and gives the view back to the player. If the target was
    // removed, there is nothing left to face.
    if (IsInput() || isTargetGone) return EndLockOn();
    FaceEnemy(Time::Delta());
}

}
