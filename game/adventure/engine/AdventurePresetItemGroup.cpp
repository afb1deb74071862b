#include "game/adventure/engine/AdventurePresetItemGroup.h"

#include "engine/core/Numbers.h"
#include "engine/render/Effects.h"

namespace solvane {

Ref<SceneObject> AdventurePresetItemGroup::GetPresetPotion(const std::string& number) const {
    int id = 0;
    return ReadNumber(number, id) ? Find(pointItemGroup, id) : nullptr;
}

float AdventurePresetItemGroup::VolumeWeight(int number) {
    const auto item = Find(volumeItemGroup, number);
    const auto volume = item ? item->Get<EffectsVolume>() : nullptr;
    return volume ? volume_weights.emplace(number, volume->weight).first->second : 0;
}

}
