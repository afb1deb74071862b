/*
 * Switches a story's post-processing volume and sets its weight in each step, as the preset's
 * weight for that volume times the clip's blend.
 */
#include "game/adventure/tracks/VolumeClip.h"

#include "engine/render/Effects.h"

namespace solvane {

void AdvPlayableClip_Volume::OnStep(const Ref<Object>&, float time) {
    const auto preset = Preset();
    const auto item = preset ? preset->Find(preset->volumeItemGroup, index) : nullptr;
    const auto volume = item ? item->Get<EffectsVolume>() : nullptr;
    if (!volume) return;
    if (AllHide)
        for (const auto& other : preset->volumeItemGroup)
            if (other && other != item) other->SetActive(false);
    item->SetActive(Active);
    volume->weight = preset->VolumeWeight(index) * Strength(time);
}

float AdvPlayableClip_Volume::Strength(float time) const {
    // A blend-out takes the place of `Blend`. With length 4 and blend-out 1, time 3.5 gives 0.5.
    return BlendOut() > 0 ? std::min((length - time) / BlendOut(), 1.0f) : Blend(time);
}

}
