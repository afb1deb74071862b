#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"

namespace solvane {

// Base of the tracks of a story's sequences. A story block binds each track to an object of the story's
// preset, and names the object by its index in one of the preset's lists.
class AdvTrack : public SequenceTrack {
public:
    using Items = AdventurePresetItemGroup::Items AdventurePresetItemGroup::*;
    // The preset's list for this kind of track; null for tracks that aren't bound to an object.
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
// A track for clips that aren't bound to an object of the preset, such as those for the camera.
struct AdvTrackAsset : AdvTrack {
    AdvTrackAsset() : AdvTrack(nullptr) {}
};
// A track for clips that show pictures over the whole screen.
struct AdvTrackAssetVFX final : AdvTrackAsset {};
// A track for clips that fade the layers that show characters in front of a background picture.
struct AdvTrackRenderControll final : AdvTrackAsset {};
// A track for clips that show post-processing volumes.
struct AdvTrackAssetVolume final : AdvTrackAsset {};

}
