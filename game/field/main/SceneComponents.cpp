#include "game/field/main/SceneComponents.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"

namespace solvane {

void LockCameraY::Apply(CameraState& state, float) {
    if (state.follow) state.position.y = state.follow->y + m_YPosition;
}

static void SetCharacterShades(float shaded, float light_power) {
    Properties::Everywhere().SetFloat("_ShadedController", shaded);
    Properties::Everywhere().SetFloat("_LightPowerController", light_power);
}

void CharaShader_Controller::OnEnable() { SetCharacterShades(_Shaded, _LightPower); }
void CharaShader_Controller::OnDisable() { SetCharacterShades(_Shaded_default, _LightPower_default); }

void AreaLightChanger::Change(const Collider& other, bool is_inside) const {
    if (other.object().tag != GameDefine::PLAYER_TAG) return;
    main_light->object().SetActive(!is_inside);
    area_light->object().SetActive(is_inside);
}

void OverrideCameraObject::Change(const Collider& other, bool is_inside) const {
    if (other.object().tag == GameDefine::PLAYER_TAG) virtual_camera->object().SetActive(is_inside);
}

static Ref<CameraController> Rig() {
    const auto hud = PlayerUI::instance();
    return hud ? hud->camera_controller : nullptr;
}

Task<> FieldCameraSetting::TellCamera() {
    co_await Until([field = Ref(this)] {
        const auto rig = Rig();
        return !field || (rig && rig->init_camera_setting);
    });
    if (IsDestroyed()) co_return;
    Apply(*Rig());
    SceneObject::Remove(this);
}

void FieldMainCameraSettingComponent::Apply(CameraController& camera) const {
    camera.SetCameraparameter(parameter,
                              GameDataAccessor::instance()->system->operation_data.camera_rotaion_id);
}
void FieldDollyCameraSettingComponent::Apply(CameraController& camera) const {
    camera.SetDollyCameraparameter(*path);
}

// None before the field has a camera.
static const Transform* Viewer() {
    const auto rig = Rig();
    return rig && rig->main_camera ? &rig->main_camera->transform() : nullptr;
}

float Billboard::GetDistance() const {
    const Transform* viewer = Viewer();
    return viewer ? glm::distance(viewer->Position(), transform().Position()) : 0;
}

void Billboard::OnLateFrame() {
    if (const Transform* viewer = Viewer()) transform().SetRotation(viewer->Rotation());
}

void FlareImage::OnStart() {
    const auto hud = PlayerUI::instance();
    if (!hud || !hud->ScreenEffectRoot) return;
    object().SetParent(hud->ScreenEffectRoot.Get(), false);
    object().transform.SetLocalScale({1, 1, 1});
    rect_transform->At({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {1920, 1080};
}

}
