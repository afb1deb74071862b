#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {
class VirtualCamera;
}

namespace solvane {

class CameraController;

// Frames the player while somebody of the field talks to him, from where the camera stood.
class SeamlessCameraController final : public Behaviour {
public:
    // Set by the template. The camera is off until then; it looks at a point beside the player.
    Ref<VirtualCamera> _virtualCamera;
    glm::vec3 _playerOffset = {0, 0, 0};
    // Over the player's feet.
    float _cameraHeigh = 0;
    float _blendTime = 0;

    void Positioning();
    void ResetPosition();
    // Once the player has gone; on the way back the camera still takes its time.
    void ResetBlendTime();

protected:
    void OnRemove() override { ResetBlendTime(); }

private:
    Ref<CameraController> _cameraController;
};

}
