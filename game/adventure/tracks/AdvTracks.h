#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"

namespace solvane {

// Base of the tracks of a story's sequences. A story block binds each track to an object of the preset by its
// number in one of the preset's lists.
class AdvTrack : public SequenceTrack {
public:
    using Items = AdventurePresetItemGroup::Items AdventurePresetItemGroup::*;
    // The preset's list for this kind of track; null for tracks that aren't bound to an object.
    const Items items;

protected:
    explicit AdvTrack(Items in_items) : items(in_items) {}
};

// For clips that work on a character.
struct AdvTrackAssetObject final : AdvTrack {
    AdvTrackAssetObject() : AdvTrack(&AdventurePresetItemGroup::charaItemGroup) {}
};
// For clips that work on a prop.
struct AdvTrackObjectControll final : AdvTrack {
    AdvTrackObjectControll() : AdvTrack(&AdventurePresetItemGroup::objectModelGroup) {}
};
// For clips that work on the story as a whole, such as its camera.
struct AdvTrackAsset : AdvTrack {
    AdvTrackAsset() : AdvTrack(nullptr) {}
};
// For clips with pictures over the whole screen (VFX), with the layers on which characters are drawn in front
// of a background picture (RenderControll), and with post-processing volumes (Volume).
struct AdvTrackAssetVFX final : AdvTrackAsset {};
struct AdvTrackRenderControll final : AdvTrackAsset {};
struct AdvTrackAssetVolume final : AdvTrackAsset {};

}
