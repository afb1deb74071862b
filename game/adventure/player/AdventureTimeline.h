#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/player/StoryPart.h"
#include "game/adventure/tracks/CharacterMotion.h"

namespace solvane {

// Plays the sequences of the blocks. If the next block begins before a sequence has ended, the sequence jumps
// to its end.
class AdventureTimeline final : public StoryPart {
public:
    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;
    // Jumps to the end of the sequence.
    void FinishSequence();

    // The sequence that is playing; null if the block has none.
    Ref<SequencePlayer> timelinePlayer;

private:
    void TimeLineAssetCreate(const ScriptTimeline& timeline);
    void Remove();
    void BindTracks(SequencePlayer& sequence, const std::vector<int>& numbers) const;

    // A clip of the sequence that plays a motion on a character. After the clip's end, the character
    // continues the motion until another motion begins.
    struct OwnMotion {
        Ref<SceneObject> body;
        Ref<MotionClip> clip;
        // Plays the motion through the character's animator, which would otherwise overwrite the pose.
        CharacterMotion motion;
        bool is_over = false;
    };
    void FindMotions(const SequencePlayer& sequence);
    void ShowMotions(float time, bool is_finished);
    std::vector<OwnMotion> motions;

    // Whether the sequence continues during the next block.
    bool continues = false;
};

}
