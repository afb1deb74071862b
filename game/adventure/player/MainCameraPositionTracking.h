#pragma once

#include "engine/render/Camera.h"

namespace solvane {

// Keeps an object at the position of a camera, plus `offset`.
class MainCameraPositionTracking final : public Behaviour {
public:
    glm::vec3 offset = {0, 0, 0};

    // Sets the camera that the object follows. Null stands for the field's main camera.
    void SetMainCamera(Ref<Camera> camera);

protected:
    void OnLateFrame() override { updatePosition(); }

private:
    void updatePosition();
    Ref<Camera> override_camera;
};

}
