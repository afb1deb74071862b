/*
 * Moves the object to the override camera or else the field's main camera, in late frames and at
 * once when the camera is set.
 */
#include "game/adventure/player/MainCameraPositionTracking.h"

#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

void MainCameraPositionTracking::SetMainCamera(Ref<Camera> camera) {
    override_camera = std::move(camera);
    updatePosition();
}

static Ref<Camera> MainCamera() {
    const auto field = PlayerCamera();
    return field ? field->main_camera : nullptr;
}

void MainCameraPositionTracking::updatePosition() {
    // If neither camera exists, the object stays where it is.
    if (const auto camera = override_camera ? override_camera : MainCamera())
        transform().SetPosition(camera->transform().Position() + offset);
}

}
