#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// The objects that the blocks of a script name by number, in a list for each kind. A place in a list may be
// empty.
struct PresetDatas {
    using Items = std::vector<Ref<SceneObject>>;
    // Characters, and where they may stand and walk to.
    Items charaItemGroup, pointItemGroup;
    // Things, and where they can be fastened.
    Items objectModelGroup, attachPointGroup;
    Items LookAtGroup, sound3dGroup, volumeItemGroup;
    // In front of the camera.
    Items frontEffectItemGroup;

    Items All() const;
};

// Stands on the root of a preset's template.
class AdventurePresetItemGroup final : public Behaviour, public PresetDatas {
public:
    // Others for English. Every language plays the same story, so what only these have stays hidden.
    PresetDatas Preset_en;

    // None where the list has no such number.
    static Ref<SceneObject> Find(const Items& items, int number) {
        return number >= 0 && number < int(items.size()) ? items[size_t(number)] : nullptr;
    }
    // The position point of a number in text form; none when it names none.
    Ref<SceneObject> GetPresetPotion(const std::string& number) const;
    // How strong the preset makes one of its volumes, whatever became of it; 0 for one that it doesn't have.
    float VolumeWeight(int number);

protected:
    void OnCreate() override { HideUnusedPresets(); }
    void OnRemove() override;

private:
    void HideUnusedPresets() const;

    std::map<int, float> volume_weights;
};

}
