#pragma once

#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Plays a story's script. The script consists of blocks, each with at most one message. StoryParts carry out
// what happens in a block.
class AdventureSceneProcessController final : public Behaviour {
public:
    // Whether the story plays without voices, because the voices weren't downloaded.
    bool isNoVoice = false;

    // Ends the current script. Call this before another script begins.
    Task<> EndScript();

    // Like a tap, finishes the current block or, if that block has finished, begins the next block. Does
    // nothing while a block is being prepared. With `autoNextScript`, waits for the preparation instead, then
    // finishes the current block and begins the next block.
    void NextScript(bool autoNextScript = false) { NextScriptAsync(autoNextScript).Forget(); }
    // Like NextScript, but can be awaited.
    Task<> NextScriptAsync(bool autoNextScript = false);
    // Skips to the script's last block, which then plays as usual. If that block offers a choice, the player
    // still has to choose. If another script follows automatically, Skip goes on to that script's last block.
    void Skip();
    // Updates the current block and all StoryParts. Called in every frame.
    void UpdateExecute();

    // Whether the next block is being prepared.
    bool IsStepping() const { return step && !step.IsDone(); }
    // Whether the text is still being typed, or some of the block's records (commands) are still delayed.
    bool IsBlockRunning() const;
    // Whether everything in the block has ended, including its voice and film. The next block may then begin
    // without a tap.
    bool IsAtRest() const;

private:
    std::vector<Ref<StoryPart>> Parts() const { return object().GetAllInChildren<StoryPart>(true); }
    template <class Use> void ForEachPart(Use use) const;
    Task<> Step(bool is_forced);
    Task<> Prepare(BlockPtr block);
    // Skips all blocks except the last, and leaves everything as if the skipped blocks had been played.
    Task<> PassOver(std::deque<BlockPtr> blocks);
    // Completes all commands (records) of the block at once, such as movements and fades, but not its text.
    void FinishRecords();
    void FinishBlock();
    void EndStory();

    Task<> step;
};

}
