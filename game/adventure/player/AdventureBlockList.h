#pragma once

#include "engine/animation/Sequence.h"

namespace solvane {

// Lists the script's blocks, except those with "BlockData_" in their keys, as clips of a sequence. Each clip
// lasts one second. The game never plays this sequence: tools use it to choose the block from which the story
// continues.
class AdventureBlockList final : public Behaviour {
public:
    Ref<SequencePlayer> BlockListTimeLine;

    // Builds `BlockListTimeLine` again, from the blocks that are loaded now.
    void SetBlockListTimeline();
};

}
