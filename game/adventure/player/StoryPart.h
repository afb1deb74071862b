#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"

namespace solvane {

// One thing that a story does: its messages, fades, characters, camera and so on. The parts stand below the
// story's player, in the order in which they work. Records reach a part that `Carries` their kind.
class StoryPart : public Behaviour {
public:
    // The block that comes next waits until this is done. Its records haven't begun yet.
    virtual Task<> Prepare(BlockRef block) { return {}; }
    // The block has begun.
    virtual void Begin(const AdventureScriptBlock& block) {}
    // In every frame while the story plays.
    virtual void PlayableUpdate(float in_delta_time) {}
    // The player goes on: what still moves is at once where the block leaves it. It may be told so twice.
    virtual void Finish() {}
    // No block moves on by itself before that.
    virtual bool IsBusy() const { return false; }
    // Another script follows in the same story.
    virtual void EndScript() {}
    // The story is over, and nothing is left of it.
    virtual void End() { EndScript(); }
};

}
