#pragma once

#include "engine/ui/Label.h"

namespace solvane {

class UISimpleAnimationPlayer;

// The speech balloon over a character in the field. It is hidden while it has no text.
class SeamlessFieldMessage final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Label> _message;
    Ref<SceneObject> balloon;
    Ref<UISimpleAnimationPlayer> _animation;
    std::string _startStateName, _idleStateName, _endStateName;

    void SetMessage(std::string in_message);
    // Each of these functions plays an animation and clears the text. To show a new text, call SetMessage
    // afterwards.
    void StartMessage();
    void IdleMessage();
    void EndMessage();
    // Plays nothing if the name is empty.
    void Play(const std::string& in_state_name);

protected:
    void OnCreate() override { SetMessage(""); }
};

}
