/*
 * Lays the loaded story blocks out as a row of clips on a manually driven sequence player. A
 * rebuild removes the former player first, so old clips don't pile up.
 */
#include "game/adventure/player/AdventureBlockList.h"

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/tracks/BlockDataClip.h"

namespace solvane {

// Removes the quest's numbers, such as "MQ001_0002_", from the beginning of a block's key.
static std::string NameOf(const std::string& key) {
    // A '0' accepts any digit; other characters must match exactly. "MQ001_0002_Start" becomes
    // "Start", but "MQ01_0002_Start" stays whole because a '_' stands where the third digit is
    // expected.
    constexpr std::string_view pattern = "MQ000_0000_";
    const auto fits = [](char has, char wants) {
        return wants == '0' ? std::isdigit(has) != 0 : has == wants;
    };
    const bool begins =
        key.size() >= pattern.size() && std::ranges::equal(key.substr(0, pattern.size()), pattern, fits);
    return begins ? key.substr(pattern.size()) : key;
}

void AdventureBlockList::SetBlockListTimeline() {
    if (BlockListTimeLine) SceneObject::Remove(BlockListTimeLine.Get());
    BlockListTimeLine = &object().Add<SequencePlayer>();
    BlockListTimeLine->manual = true;
    constexpr float clipDuration = 1;
    float start = 0;
    for (const BlockPtr& block : AdventureScriptBlockController::instance()->BlockList()) {
        // A skipped block doesn't advance `start`, so the clips follow one another without gaps.
        if (block->key.find("BlockData_") != std::string::npos) continue;
        auto& clip =
            BlockListTimeLine->AddClip<AdvPlayableClip_BlockData>("BlockDataListTrack", start, clipDuration);
        clip.displayName = NameOf(block->key);
        clip.blockData = block;
        start += clipDuration;
    }
}

}
