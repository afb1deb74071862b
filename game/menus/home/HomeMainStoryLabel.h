#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {
class Label;
}

namespace solvane {

// Shows which scene of the main story comes next.
class HomeMainStoryLabel final : public Behaviour {
public:
    Ref<Label> _storyNumberlabel, _typeLabel;
    // Shown instead of both labels when the player has finished all scenes that exist so far.
    Ref<Label> _clearLabel;

    void Setup();
};

}
