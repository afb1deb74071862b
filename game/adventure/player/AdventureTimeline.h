#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Plays the sequences of the blocks. One that the next block cuts short leaves everything as its end would
// have.
class AdventureTimeline final : public StoryPart {
public:
    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;

    // That of the current block, if it has one.
    Ref<SequencePlayer> timelinePlayer;

private:
    void TimeLineAssetCreate(const ScriptTimeline& timeline);
    void Remove();
    void BindTracks(SequencePlayer& sequence, const std::vector<int>& numbers) const;

    // It goes on with the next block.
    bool continues = false;
};

}
