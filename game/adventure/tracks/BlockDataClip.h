#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Lets the story go on from a block.
class AdvPlayableClip_BlockData final : public AdvPlayableClip_Base {
public:
    // For those who look for it.
    std::string displayName;
    BlockRef blockData;

protected:
    void OnBegin(const Ref<Object>& target) override;
};

}
