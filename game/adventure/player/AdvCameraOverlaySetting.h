#pragma once

#include "game/platform/CameraComponents.h"

namespace solvane {

// Lets the cameras of a story draw on top of the UI camera's picture, until the story's scene ends.
class AdvCameraOverlaySetting final : public CameraOverlaySetting {
public:
    AdvCameraOverlaySetting() { add_ui_camera_camera_stack = true; }

protected:
    void OnRemove() override;
};

}
