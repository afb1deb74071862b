#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {
class VirtualCamera;
}

namespace solvane {

class CameraController;

// A camera that looks at the player while a character in the field talks. It stands where the main camera
// was.
class SeamlessCameraController final : public Behaviour {
public:
    // Set by the object's template in content/. The camera is off except during talks. It looks at a point
    // that is `_playerOffset` away from the player's feet.
    Ref<VirtualCamera> _virtualCamera;
    glm::vec3 _playerOffset = {0, 0, 0};
    // The camera's height above the player's feet.
    float _cameraHeigh = 0;
    float _blendTime = 0;

    void Positioning();
    void ResetPosition();
    // Restores the usual blend time of the player's camera. Don't call this at the end of a talk: the blend
    // back to the player's camera still needs `_blendTime`.
    void ResetBlendTime();

protected:
    void OnRemove() override { ResetBlendTime(); }

private:
    Ref<CameraController> _cameraController;
};

}
