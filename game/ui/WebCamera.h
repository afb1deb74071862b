#pragma once

#include "engine/device/DeviceCamera.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// Shows what the phone's camera sees.
class WebCamera final : public Behaviour {
public:
    static constexpr int WEB_CAMERA_FPS = 60;
    // How long StartCamera waits for the first picture.
    static constexpr double START_SECONDS = 5;

    Ref<Image> _rawImage;
    // The parent of `_rawImage`. For a front camera this parent is mirrored, and so the picture too.
    Ref<Rect> _rawImageParentRT;

    // Returns true once a picture is shown, and false if there is no camera or no picture came in time.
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
