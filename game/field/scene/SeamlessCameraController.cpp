/*
 * Places a virtual camera that looks at the player from the side where the main camera already is.
 * Positioning sets the blend time and switches the camera on, ResetPosition switches it off, and
 * ResetBlendTime separately gives up the changed blend time.
 */
#include "game/field/scene/SeamlessCameraController.h"

#include "engine/cameras/VirtualCamera.h"
#include "engine/render/Camera.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/world/FieldObject.h"

namespace solvane {

void SeamlessCameraController::Positioning() {
    _cameraController = PlayerCamera();
    if (!_cameraController) return log::Warning("CameraControllerが取得できませんでした。");
    const auto player = PlayerCharacter();
    if (!player) return log::Warning("PlayerTransformが取得できませんでした。");
    _cameraController->SetBlendTime(_blendTime);
    const glm::vec3 feet = player->transform.Position();
    const glm::vec3 eye = _cameraController->main_camera->transform().Position();
    Transform& place = _virtualCamera->transform();
    // Keep the main camera's place on the map, but take the height from the player's feet: feet at
    // 10 and a `_cameraHeigh` of 1.5 give 11.5.
    place.SetPosition({eye.x, feet.y + _cameraHeigh, eye.z});
    place.SetRotation(LookRotation(feet + _playerOffset - place.Position()));
    // Follow the player's character: things between a camera and its `follow` target fade, so that the target
    // stays visible.
    if (_cameraController->free_look_camera)
        _virtualCamera->follow = _cameraController->free_look_camera->follow;
    const auto speaker = object().GetInParents<FieldObject>();
    _virtualCamera->cast = {player, speaker ? &speaker->object() : nullptr};
    _virtualCamera->SetEnabled(true);
}

void SeamlessCameraController::ResetPosition() { _virtualCamera->SetEnabled(false); }

void SeamlessCameraController::ResetBlendTime() {
    // Clears the pointer, so a second call, or one before Positioning, does nothing.
    if (_cameraController) std::exchange(_cameraController, nullptr)->ResetBlendTime();
}

}
