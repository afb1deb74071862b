#pragma once

#include "game/platform/CameraComponents.h"

namespace solvane {

// Stacks the cameras of a story, and removes them from the stack when the story's scene ends.
class AdvCameraOverlaySetting final : public CameraOverlaySetting {
public:
    AdvCameraOverlaySetting() { add_ui_camera_camera_stack = true; }

protected:
    void OnRemove() override;
};

}
