#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {
class Label;
}

namespace solvane {

// Which scene of the main story comes next.
class HomeMainStoryLabel final : public Behaviour {
public:
    Ref<Label> _storyNumberlabel, _typeLabel;
    // Instead of both, when the story is told as far as it goes.
    Ref<Label> _clearLabel;

    void Setup();
};

}
