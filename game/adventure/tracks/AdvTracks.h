#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"

namespace solvane {

// Base of the tracks of a story's sequences. Most tracks control a character or prop, which AdventureTimeline
// binds to the track when the sequence starts.
class AdvTrack : public SequenceTrack {
public:
    using Items = AdventurePresetItemGroup::Items AdventurePresetItemGroup::*;
    // The list in AdventurePresetItemGroup, for example `charaItemGroup`, that contains the track's character
    // or prop. Null if the track controls no character or prop.
    const Items items;

protected:
    explicit AdvTrack(Items in_items) : items(in_items) {}
};

// A track for clips that work on a character.
struct AdvTrackAssetObject final : AdvTrack {
    AdvTrackAssetObject() : AdvTrack(&AdventurePresetItemGroup::charaItemGroup) {}
};
// A track for clips that work on a prop.
struct AdvTrackObjectControll final : AdvTrack {
    AdvTrackObjectControll() : AdvTrack(&AdventurePresetItemGroup::objectModelGroup) {}
};
// A track for clips that control no character or prop, such as camera clips.
struct AdvTrackAsset : AdvTrack {
    AdvTrackAsset() : AdvTrack(nullptr) {}
};
// A track for clips that show pictures over the whole screen.
struct AdvTrackAssetVFX final : AdvTrackAsset {};
// A track for clips that fade characters in or out in front of a background image.
struct AdvTrackRenderControll final : AdvTrackAsset {};
// A track for clips that show post-processing volumes.
struct AdvTrackAssetVolume final : AdvTrackAsset {};

}
