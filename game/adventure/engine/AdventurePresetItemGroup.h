#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// The objects that take part in a story script. The script's blocks refer to them by number, which is the
// index in these lists. An entry may be null.
struct PresetDatas {
    using Items = std::vector<Ref<SceneObject>>;
    // Characters, and points where they can stand or walk to.
    Items charaItemGroup, pointItemGroup;
    // Objects, and points where they can be attached.
    Items objectModelGroup, attachPointGroup;
    Items LookAtGroup, sound3dGroup, volumeItemGroup;
    // Effects in front of the camera.
    Items frontEffectItemGroup;

    Items All() const;
};

// A preset: the template with all objects that a story script needs. This component belongs on its root.
class AdventurePresetItemGroup final : public Behaviour, public PresetDatas {
public:
    // Meant for an English version of the story, but unused: all languages use the inherited lists. Objects
    // that are only in `Preset_en` stay hidden.
    PresetDatas Preset_en;

    // Returns the item with the index `number`, or null if there is none.
    static Ref<SceneObject> Find(const Items& items, int number) {
        return number >= 0 && number < int(items.size()) ? items[size_t(number)] : nullptr;
    }
    // Returns the point with this index in `pointItemGroup`. The index is given as text. Null if there is no
    // such point.
    Ref<SceneObject> GetPresetPotion(const std::string& number) const;
    // Returns the original weight of a post-processing volume of the preset, or 0 if there is no such volume.
    // Call this before changing the weight: the first call stores it.
    float VolumeWeight(int number);

protected:
    void OnCreate() override { HideUnusedPresets(); }
    void OnRemove() override;

private:
    void HideUnusedPresets() const;

    std::map<int, float> volume_weights;
};

}
