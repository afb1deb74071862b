#pragma once

#include "engine/ui/Label.h"

namespace solvane {

class UISimpleAnimationPlayer;

// The balloon over somebody who says something while the field goes on. It isn't seen while it is empty.
class SeamlessFieldMessage final : public Behaviour {
public:
    // Set by the template.
    Ref<Label> _message;
    Ref<SceneObject> balloon;
    Ref<UISimpleAnimationPlayer> _animation;
    std::string _startStateName, _idleStateName, _endStateName;

    void SetMessage(std::string in_message);
    // Each begins or ends without words.
    void StartMessage();
    void IdleMessage();
    void EndMessage();
    // An empty name plays nothing.
    void Play(const std::string& in_state_name);

protected:
    void OnCreate() override { SetMessage(""); }
};

}
