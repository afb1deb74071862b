#pragma once

#include "engine/device/DeviceCamera.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// Shows what the phone's camera sees.
class WebCamera final : public Behaviour {
public:
    static constexpr int WEB_CAMERA_FPS = 60;
    // Whoever waits for the picture gives up then.
    static constexpr double START_SECONDS = 5;

    Ref<Image> _rawImage;
    // Mirrored for front cameras.
    Ref<Rect> _rawImageParentRT;

    // True once a picture shows; false without a camera, or when none came in time.
    Task<bool> StartCamera();
    void EndCamera();
    void ChangeCamera();

protected:
    void OnFrame() override;
    void OnRemove() override { _camera.reset(); }

private:
    std::shared_ptr<DeviceCamera> _camera;
    int _currentCameraIndex = 0;
    bool _enabled = false;
};

}
