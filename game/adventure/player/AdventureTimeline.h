#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/player/StoryPart.h"
#include "game/adventure/tracks/CharacterMotion.h"

namespace solvane {

// Plays the sequences of the blocks. One that the next block cuts short leaves everything as its end would
// have.
class AdventureTimeline final : public StoryPart {
public:
    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;
    // Everything is as its end leaves it.
    void FinishSequence();

    // That of the current block, if it has one.
    Ref<SequencePlayer> timelinePlayer;

private:
    void TimeLineAssetCreate(const ScriptTimeline& timeline);
    void Remove();
    void BindTracks(SequencePlayer& sequence, const std::vector<int>& numbers) const;

    // Motions on the engine's own tracks. They go through somebody's animator, which would undo them
    // otherwise, and go on behind their clips until the next.
    struct OwnMotion {
        Ref<SceneObject> body;
        Ref<MotionClip> clip;
        CharacterMotion motion;
        bool is_over = false;
    };
    void FindMotions(const SequencePlayer& sequence);
    void ShowMotions(float time, bool is_finished);
    std::vector<OwnMotion> motions;

    // It goes on with the next block.
    bool continues = false;
};

}
