#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/player/StoryPart.h"
#include "game/adventure/tracks/CharacterMotion.h"

namespace solvane {

// Plays the animated sequences of a story. Each block of the story's script can have a sequence, which jumps
// to its end when the next block begins, unless `ScriptTimeline::NextBlockContinue` is set.
class AdventureTimeline final : public StoryPart {
public:
    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;
    // Jumps to the end of the sequence.
    void FinishSequence();

    // The sequence of the current block, or the previous block's sequence if that one continues. Null if
    // there is none.
    Ref<SequencePlayer> timelinePlayer;

private:
    void TimeLineAssetCreate(const ScriptTimeline& timeline);
    void Remove();
    void BindTracks(SequencePlayer& sequence, const std::vector<int>& numbers) const;

    // Plays the motion of a MotionClip on a character. After the clip's end, the character continues the
    // motion until another motion begins.
    struct CharacterMotionClip {
        Ref<SceneObject> body;
        Ref<MotionClip> clip;
        // Plays the motion through the character's animator. Otherwise the animator would overwrite the pose.
        CharacterMotion motion;
        bool is_over = false;
    };
    void FindMotions(const SequencePlayer& sequence);
    void ShowMotions(float time, bool is_finished);
    std::vector<CharacterMotionClip> motions;

    // Whether the sequence continues during the next block of the story's script.
    bool continues = false;
};

}
