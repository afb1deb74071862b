#pragma once

#include "engine/render/Camera.h"

namespace solvane {

// Keeps an object at the position of the camera.
class MainCameraPositionTracking final : public Behaviour {
public:
    glm::vec3 offset = {0, 0, 0};

    // Follows this camera instead of the main one. Null returns to the main camera.
    void SetMainCamera(Ref<Camera> camera);

protected:
    void OnLateFrame() override { updatePosition(); }

private:
    void updatePosition();
    Ref<Camera> override_camera;
};

}
