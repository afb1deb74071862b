#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "game/world/FieldObject.h"

namespace solvane {

// Shows the player and the character that the player talks to, until a block of the story's script places the
// camera.
class AdventureTalkCamera final : public Behaviour {
public:
    // Set by the scene.
    Ref<VirtualCamera> camera;

    // Places the camera, and turns the player's character and the talker to each other. With `ignoreTurn` the
    // talker doesn't turn.
    void ShowConversation(FieldObject& talker, bool ignoreTurn);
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
