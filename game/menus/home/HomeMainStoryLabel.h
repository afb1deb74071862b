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
    // Shown in place of both labels if the main story doesn't continue yet.
    Ref<Label> _clearLabel;

    void Setup();
};

}
