/*
 * Shows the live picture of a device camera in a UI image. StartCamera creates the camera and
 * waits for a usable picture; after that, OnFrame updates the image and its orientation until
 * EndCamera. ChangeCamera moves on to the next camera by ending and starting again.
 */
#include "game/ui/WebCamera.h"

#include "engine/async/Async.h"
#include "engine/device/LocalDevice.h"

namespace solvane {

Task<bool> WebCamera::StartCamera() {
    auto& cameras = DeviceCamera::All();
    if (_camera || cameras.empty()) co_return _enabled;
    auto camera = std::make_shared<DeviceCamera>(cameras[size_t(_currentCameraIndex) % cameras.size()],
                                                 LocalDevice::GetInfo().screen, WEB_CAMERA_FPS);
    _camera = camera;
    double end = Time::UnscaledNow() + START_SECONDS;
    // Some phones deliver a tiny picture first, which doesn't count.
    auto there = [camera] {
        auto picture = camera->Frame();
        return picture && picture->Size().x >= 100;
    };
    co_await Until([&] { return _camera != camera || there() || Time::UnscaledNow() > end; });
    // EndCamera or ChangeCamera may have replaced `_camera` during the wait. This start must then
    // leave the newer camera alone.
    if (IsDestroyed() || _camera != camera) co_return false;
    if (!there()) {
        EndCamera();
        co_return false;
    }
    _enabled = true;
    _rawImage->object().SetActive(true);
    OnFrame();
    co_return true;
}

void WebCamera::OnFrame() {
    if (!_enabled) return;
    _rawImage->sprite = {_camera->Frame()};
    // Starting at y = 1 with a height of -1 flips the picture vertically.
    if (_camera->IsUpsideDown()) _rawImage->sprite.part = {{0, 1}, {1, -1}};
    _rawImage->transform().SetLocalRotation(
        glm::angleAxis(glm::radians(-_camera->RotationAngle()), glm::vec3(0, 0, 1)));
    auto& cameras = DeviceCamera::All();
    bool front = cameras[size_t(_currentCameraIndex) % cameras.size()].front;
    _rawImageParentRT->transform().SetLocalScale({front ? -1 : 1, 1, 1});
}

void WebCamera::EndCamera() {
    _camera.reset();
    _enabled = false;
    _rawImage->object().SetActive(false);
}

void WebCamera::ChangeCamera() {
    auto& cameras = DeviceCamera::All();
    if (cameras.empty()) return;
    _currentCameraIndex = (_currentCameraIndex + 1) % int(cameras.size());
    // Needed before StartCamera, which returns without doing anything while `_camera` is set.
    EndCamera();
    StartCamera().Forget();
}

}
