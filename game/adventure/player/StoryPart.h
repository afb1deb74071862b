#pragma once

#include "game/adventure/engine/AdventureScriptBlock.h"

namespace solvane {

// Base of the components that show a story: its messages, fades, characters, camera and so on. The components
// belong on the object of the AdventureSceneProcessController or on its children, and are called in the order
// in which the scene adds them. A component that is also a RecordHandler carries out one type of the script's
// commands, such as ScriptFadeInfo.
class StoryPart : public Behaviour {
public:
    // Called before a block begins. The block waits until the returned task has completed.
    virtual Task<> Prepare(BlockPtr block) { return {}; }
    // Called when the block has begun.
    virtual void Begin(const AdventureScriptBlock& block) {}
    // Called in every frame while the story plays.
    virtual void PlayableUpdate(float in_delta_time) {}
    // Must complete all movements of the current block at once. Called when the player taps, when the story
    // continues by itself, and in every frame of fast-forward, so perhaps many times during a block.
    virtual void Finish() {}
    // While this returns true, the story doesn't continue by itself.
    virtual bool IsBusy() const { return false; }
    // Called to end the previous script before another script begins. Also called before the story's first
    // script.
    virtual void EndScript() {}
    // Called when the story ends. Must remove everything that the part shows or plays.
    virtual void End() { EndScript(); }
};

}
