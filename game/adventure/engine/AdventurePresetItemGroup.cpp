/*
 * Gathers the preset's objects, hides those that only `Preset_en` names, and resolves a script's
 * numbers to objects. Hiding happens on creation, while the original volume weights are stored on
 * demand.
 */
#include "game/adventure/engine/AdventurePresetItemGroup.h"

#include "engine/core/Numbers.h"
#include "engine/render/Effects.h"

namespace solvane {

PresetDatas::Items PresetDatas::All() const {
    Items all;
    // Null entries are dropped, so positions in the result don't match the script's numbers.
    for (const Items* items : {&charaItemGroup, &pointItemGroup, &objectModelGroup, &attachPointGroup,
                               &LookAtGroup, &sound3dGroup, &volumeItemGroup, &frontEffectItemGroup})
        std::ranges::copy_if(*items, std::back_inserter(all), [](const auto& item) { return bool(item); });
    return all;
}

void AdventurePresetItemGroup::HideUnusedPresets() const {
    const Items used = All();
    for (const auto& item : Preset_en.All())
        if (std::ranges::find(used, item) == used.end()) item->SetActive(false);
}

void AdventurePresetItemGroup::OnRemove() {
    // Objects that a character of the field holds aren't removed with the preset, so remove them here.
    for (const auto& thing : objectModelGroup)
        SceneObject::Remove(thing.Get());
}

Ref<SceneObject> AdventurePresetItemGroup::GetPresetPotion(const std::string& number) const {
    int id = 0;
    return ReadNumber(number, id) ? Find(pointItemGroup, id) : nullptr;
}

float AdventurePresetItemGroup::VolumeWeight(int number) {
    const auto item = Find(volumeItemGroup, number);
    const auto volume = item ? item->Get<EffectsVolume>() : nullptr;
    // emplace keeps an existing entry: if the weight was 0.8 at the first call and is 0.2 now,
    // this still returns 0.8.
    return volume ? volume_weights.emplace(number, volume->weight).first->second : 0;
}

}
