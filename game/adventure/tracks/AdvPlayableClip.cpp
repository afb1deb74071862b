#include "game/adventure/tracks/AdvPlayableClip.h"

#include "game/adventure/engine/AdventureManager.h"

namespace solvane {

Ref<AdventurePresetItemGroup> AdvPlayableClip_Base::Preset() const {
    if (const auto story = AdventureManager::instance()) return story->CurrentPresetItemGroup();
    return sequence().object().GetInParents<AdventurePresetItemGroup>();
}

float AdvPlayableClip_Base::Blended(float time) const {
    const float seconds = BlendIn();
    return seconds > 0 ? std::clamp(time / seconds, 0.0f, 1.0f) : 1;
}

}
