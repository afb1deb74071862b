#pragma once

#include "engine/animation/Sequence.h"

namespace solvane {

// All blocks of the script as one sequence, a second each. Nothing in the game plays it; tools find a place
// in the story there, from which it then goes on.
class AdventureBlockList final : public Behaviour {
public:
    Ref<SequencePlayer> BlockListTimeLine;

    // Of the blocks that are loaded, in place of the last one.
    void SetBlockListTimeline();
};

}
