#include "game/adventure/player/AdventureCameraController.h"

#include "engine/cameras/VirtualCamera.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static Task<> CutOnce(Ref<CameraController> field) {
    field->SetBlendTime(0);
    co_await NextFrame();
    if (field) field->ResetBlendTime();
}

void AdventureCameraController::CutTo(SceneObject& camera, bool is_shown) {
    if (camera.ActiveSelf() == is_shown) return;
    camera.SetActive(is_shown);
    const auto hud = PlayerUI::instance();
    if (hud && hud->camera_controller) CutOnce(hud->camera_controller).Forget();
}

void AdventureCameraController::Execute(std::shared_ptr<const ScriptCameraInfo> record) {
    SceneObject& camera = controllCamera->object();
    CutTo(camera, !record->dispose);
    const auto& way = record->cameraTranseform;
    if (!way.IgnoreStartTransform) {
        camera.transform.SetLocalPosition(way.startTransform.pos);
        camera.transform.SetRotation(FromDegrees(way.startTransform.angle));
    }
    if (record->lookAt.enable) camera.transform.LookAt(record->lookAt.position);
    left = way.moveEnable ? way.move.executeTime : 0;
    if (left > 0) speed = (way.move.endPos - camera.transform.LocalPosition()) / left;
}

void AdventureCameraController::PlayableUpdate(float in_delta_time) {
    const float seconds = std::min(in_delta_time, left);
    if (seconds <= 0) return;
    left -= seconds;
    Transform& place = controllCamera->transform();
    place.SetLocalPosition(place.LocalPosition() + speed * seconds);
}

void AdventureCameraController::Finish() { PlayableUpdate(left); }

void AdventureCameraController::End() {
    left = 0;
    if (controllCamera) CutTo(controllCamera->object(), false);
}

}
