#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Shows or hides one of the post-processing volumes in the story's preset. The volume stays so after the
// clip.
class AdvPlayableClip_Volume final : public AdvPlayableClip_Base {
public:
    using Track = AdvTrackAssetVolume;
    int index = 0;
    bool Active = true;
    // Hide all other volumes of the preset.
    bool AllHide = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;

private:
    float Strength(float time) const;
};

}
