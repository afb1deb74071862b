#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"

namespace solvane {

// The base of the parts that carry out a story: its messages, fades, characters, camera and so on. They are
// attached to the story's player or to objects below it, and are called in the order of these objects. A part
// that is also a RecordHandler gets the records of its kind.
class StoryPart : public Behaviour {
public:
    // Called before the block begins, which waits until this has completed.
    virtual Task<> Prepare(BlockPtr block) { return {}; }
    // Called when the block has begun.
    virtual void Begin(const AdventureScriptBlock& block) {}
    // Called in every frame while the story plays.
    virtual void PlayableUpdate(float in_delta_time) {}
    // Called when the player goes on, perhaps more than once for a block. Whatever still moves jumps to where
    // the block leaves it.
    virtual void Finish() {}
    // While this returns true, no block continues by itself.
    virtual bool IsBusy() const { return false; }
    // Called when another script follows in the same story.
    virtual void EndScript() {}
    // Called when the story ends. Nothing of the part may remain.
    virtual void End() { EndScript(); }
};

}
