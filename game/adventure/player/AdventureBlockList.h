#pragma once

#include "engine/animation/Sequence.h"

namespace solvane {

// Lists the blocks of the script as clips of one sequence, a second each. Blocks with "BlockData_" in their
// keys are left out. The game never plays this sequence: tools use it to choose the block from which the
// story continues.
class AdventureBlockList final : public Behaviour {
public:
    Ref<SequencePlayer> BlockListTimeLine;

    // Builds the sequence again, from the blocks that are loaded now.
    void SetBlockListTimeline();
};

}
