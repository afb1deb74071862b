#pragma once

#include "engine/animation/Sequence.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"

namespace solvane {

// A track of a story's sequence. A block says by numbers of the preset what its tracks are bound to.
class AdvTrack : public SequenceTrack {
public:
    using Items = AdventurePresetItemGroup::Items AdventurePresetItemGroup::*;
    // The list that the number counts in; none for a track that is bound to nothing.
    const Items items;

protected:
    explicit AdvTrack(Items in_items) : items(in_items) {}
};

// Of a character.
struct AdvTrackAssetObject final : AdvTrack {
    AdvTrackAssetObject() : AdvTrack(&AdventurePresetItemGroup::charaItemGroup) {}
};
// Of a thing.
struct AdvTrackObjectControll final : AdvTrack {
    AdvTrackObjectControll() : AdvTrack(&AdventurePresetItemGroup::objectModelGroup) {}
};
// Of the story as a whole, such as its camera.
struct AdvTrackAsset : AdvTrack {
    AdvTrackAsset() : AdvTrack(nullptr) {}
};
// Of pictures that lie over everything, of the layers on which characters stand before a picture, and of
// effects that change the whole picture.
struct AdvTrackAssetVFX final : AdvTrackAsset {};
struct AdvTrackRenderControll final : AdvTrackAsset {};
struct AdvTrackAssetVolume final : AdvTrackAsset {};

}
