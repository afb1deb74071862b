#pragma once

#include "engine/render/Camera.h"

namespace solvane {

// Keeps something where the camera is.
class MainCameraPositionTracking final : public Behaviour {
public:
    glm::vec3 offset = {0, 0, 0};

    // In place of the main camera; none for that one again.
    void SetMainCamera(Ref<Camera> camera);

protected:
    void OnLateFrame() override { updatePosition(); }

private:
    void updatePosition();
    Ref<Camera> override_camera;
};

}
