#pragma once

#include "engine/cameras/VirtualCamera.h"

namespace engine {

// Keeps a camera from looking steeply up or down, whatever its aim runs to. It stands behind the aim on its
// object.
class CameraTilt final : public CameraStage {
public:
    // In degrees.
    float up = 30, down = 30;

    Turn GetTurn() const override { return Turn::Aim; }
    void Apply(CameraState& state, float seconds) override;
};

}
