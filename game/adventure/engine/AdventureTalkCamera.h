#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "game/world/FieldObject.h"

namespace solvane {

// Sees the player and whom he talks to, until a block has a view of its own.
class AdventureTalkCamera final : public Behaviour {
public:
    // Set by the scene.
    Ref<VirtualCamera> camera;

    // He turns to the player, unless he is to stay as he is.
    void Frame(FieldObject& talker, bool ignoreTurn);
    void TalkCameraEnable(bool enable) const;

protected:
    void OnFrame() override;

private:
    struct Turn {
        Ref<FieldObject> who;
        glm::quat to = {1, 0, 0, 0};
    };
    Turn turn;
};

}
