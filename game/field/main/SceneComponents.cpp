/*
 * Field behaviours that run from engine callbacks: some switch lights and global shader values,
 * some drive cameras, and others turn or place objects relative to the view. They share little
 * beyond engine globals, the rig from PlayerCamera and the PlayerUI instance. The rig and the HUD
 * can be absent, so Viewer and FlareImage test for them, while FieldCameraSetting waits in a
 * coroutine until the rig is ready and then applies itself once.
 */
#include "game/field/main/SceneComponents.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/quest/QuestUtility.h"
#include "game/world/SurroundingLight.h"

namespace solvane {

void LockCameraY::Apply(CameraState& state, float) {
    // Only the height is replaced. A target at y 2 with the default offset of 10 puts the camera
    // at y 12, whatever height the state held before.
    if (state.follow) state.position.y = state.follow->y + m_YPosition;
}

// These are global shader properties, so they outlast the component that sets them. OnDisable
// therefore has to write the `_default` values back.
static void SetCharacterShades(float shaded, float light_power) {
    Properties::Global().SetFloat("_ShadedController", shaded);
    Properties::Global().SetFloat("_LightPowerController", light_power);
}

static void SetFieldLight(bool is_on) {
    for (const auto& light : FindAll<SurroundingLight>(true))
        light->SetEnabled(is_on);
}

void CharaShader_Controller::OnEnable() {
    SetCharacterShades(_Shaded, _LightPower);
    SetFieldLight(false);
}

void CharaShader_Controller::OnDisable() {
    SetCharacterShades(_Shaded_default, _LightPower_default);
    SetFieldLight(true);
}

void AreaLightChanger::Change(const Collider& other, bool is_inside) const {
    if (other.object().tag != GameDefine::PLAYER_TAG) return;
    main_light->object().SetActive(!is_inside);
    area_light->object().SetActive(is_inside);
}

void OverrideCameraObject::Change(const Collider& other, bool is_inside) const {
    if (other.object().tag != GameDefine::PLAYER_TAG) return;
    // The target is set before the camera's object is activated, so that the camera doesn't start
    // on an older target. On exit the target stays set.
    if (is_inside) virtual_camera->follow = virtual_camera->lookAt = &other.object();
    virtual_camera->object().SetActive(is_inside);
}

Task<> FieldCameraSetting::TellCamera() {
    // The wait also ends when this component is gone. Otherwise it would go on for as long as no
    // rig becomes ready, even after the field has closed.
    co_await Until([field = Ref(this)] {
        const auto rig = PlayerCamera();
        return !field || (rig && rig->init_camera_setting);
    });
    if (IsDestroyed()) co_return;
    Apply(*PlayerCamera());
    // Apply reads this component's fields, so the removal comes last.
    SceneObject::Remove(this);
}

void FieldMainCameraSettingComponent::Apply(CameraController& camera) const {
    camera.SetCameraparameter(parameter,
                              GameDataAccessor::instance()->system->operation_data.camera_rotaion_id);
}
void FieldDollyCameraSettingComponent::Apply(CameraController& camera) const {
    camera.SetDollyCameraparameter(*path);
}

void AbsentInStory::OnCreate() {
    if (QuestUtility::GetCurrentQuestType() == QuestTypes::Main) object().SetActive(false);
}

// The main camera's transform. Null before there is a camera.
static const Transform* Viewer() {
    const auto rig = PlayerCamera();
    return rig && rig->main_camera ? &rig->main_camera->transform() : nullptr;
}

float Billboard::GetDistance() const {
    const Transform* viewer = Viewer();
    // Without a camera the distance is 0, so callers see the object as being as near as possible.
    return viewer ? glm::distance(viewer->Position(), transform().Position()) : 0;
}

void Billboard::OnLateFrame() {
    // Copies the camera's rotation instead of aiming at its position, so the object stays parallel
    // to the screen even near the screen's edges.
    if (const Transform* viewer = Viewer()) transform().SetRotation(viewer->Rotation());
}

void FlareImage::OnStart() {
    const auto hud = PlayerUI::instance();
    if (!hud || !hud->ScreenEffectRoot) return;
    SceneObject& picture = rect_transform->object();
    picture.SetParent(hud->ScreenEffectRoot.Get(), false);
    picture.transform.SetLocalScale({1, 1, 1});
    rect_transform->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {1920, 1080};
}

void FlareImage::OnRemove() {
    // OnStart may have moved the picture under the HUD, outside this object, so it has to be
    // removed separately.
    if (rect_transform) SceneObject::Remove(&rect_transform->object());
}

}
