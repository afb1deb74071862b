#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Shows or hides one of the story's post-processing volumes. The change remains after the clip.
class AdvPlayableClip_Volume final : public AdvPlayableClip_Base {
public:
    using Track = AdvTrackAssetVolume;
    // The index of the post-processing volume in `AdventurePresetItemGroup::volumeItemGroup`.
    int index = 0;
    bool Active = true;
    // If true, the clip hides all of the story's post-processing volumes except the volume `index`.
    bool AllHide = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;

private:
    float Strength(float time) const;
};

}
