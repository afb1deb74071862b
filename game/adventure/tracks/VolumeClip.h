#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Shows one of the preset's effects volumes, or hides it. It stays as its clip leaves it.
class AdvPlayableClip_Volume final : public AdvPlayableClip_Base {
public:
    using Track = AdvTrackAssetVolume;
    int index = 0;
    bool Active = true;
    // All others are hidden.
    bool AllHide = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;

private:
    float Strength(float time) const;
};

}
