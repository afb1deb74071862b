#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Continues the story with the given block.
class AdvPlayableClip_BlockData final : public AdvPlayableClip_Base {
public:
    std::string displayName;
    BlockPtr blockData;

protected:
    void OnBegin(const Ref<Object>& target) override;
};

}
