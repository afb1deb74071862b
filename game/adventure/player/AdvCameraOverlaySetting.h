#pragma once

#include "game/platform/CameraComponents.h"

namespace solvane {

// Stacks the cameras of a story as long as its scene is there.
class AdvCameraOverlaySetting final : public CameraOverlaySetting {
public:
    AdvCameraOverlaySetting() { add_ui_camera_camera_stack = true; }

protected:
    void OnRemove() override;
};

}
