#pragma once

#include "engine/render/Effects.h"
#include "engine/ui/Graphic.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

struct OptionBrightnessSettingData {
    int brightness_id = 0;
    // Added to what cameras see, in stops, and how much of the whole screen's light is left: above 1 it
    // gains.
    float brightness_value = 0;
    float mat_value = 1;
    FIELDS(OptionBrightnessSettingData, brightness_id, brightness_value, mat_value)
};

// How bright the whole screen is, in the steps that the options offer.
class BrightnessManager final : public SingletonBehaviour<BrightnessManager> {
public:
    // Lies over everything and takes the light away.
    Ref<Image> _cover;
    Ref<EffectsVolume> _profile;
    std::vector<OptionBrightnessSettingData> _data_table;

    // Applies the saved step to the screen; scenes switch on what changes their cameras.
    void Initialize();
    // A step without a row is not applied.
    void SetBrightnessSwatchParams(int brightnessId);
    void SetBrightnessEnabled(bool enabled);

private:
    ColorAdjustments* Correction() const;
};

}
