#pragma once

#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Plays the blocks of a script one after the other. What happens in them is the business of its parts.
class AdventureSceneProcessController final : public Behaviour {
public:
    // The voices weren't downloaded.
    bool isNoVoice = false;

    // Another one follows. Done once the block that is on its way has come.
    Task<> EndScript();

    // What a tap does: the block comes to its end, or the next one begins. Ignored while one is on its way.
    void NextScript(bool autoNextScript = false) { NextScriptAsync(autoNextScript).Forget(); }
    // With `autoNextScript` the next one begins in any case, as soon as it can.
    Task<> NextScriptAsync(bool autoNextScript = false);
    // On to the last block, which then plays, but not past a choice.
    void Skip();
    // A frame.
    void UpdateExecute();

    // The next block is on its way.
    bool IsStepping() const { return step && !step.IsDone(); }
    // Its text is still typed, or something of it has yet to happen.
    bool IsBlockRunning() const;
    // Nothing of the block has yet to happen, and it may move on by itself.
    bool IsAtRest() const;

private:
    std::vector<Ref<StoryPart>> Parts() const { return object().GetAllInChildren<StoryPart>(true); }
    template <class Use> void ForEachPart(Use use) const;
    Task<> Step(bool is_forced);
    Task<> Prepare(BlockRef block);
    // All but the last one leave everything as if they had been played.
    Task<> PassOver(std::deque<BlockRef> blocks);
    // All but the text.
    void FinishRecords();
    void FinishBlock();
    void EndStory();

    Task<> step;
};

}
