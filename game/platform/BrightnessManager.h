#pragma once

#include "engine/render/Effects.h"
#include "engine/ui/Graphic.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

struct OptionBrightnessSettingData {
    int brightness_id = 0;
    // `brightness_value` is added to the exposure of cameras, in stops. `mat_value` is the brightness of the
    // whole screen: below 1 it is darkened, above 1 brightened.
    float brightness_value = 0;
    float mat_value = 1;
    FIELDS(OptionBrightnessSettingData, brightness_id, brightness_value, mat_value)
};

// Sets the brightness of the whole screen, which the player chooses in the options.
class BrightnessManager final : public SingletonBehaviour<BrightnessManager> {
public:
    // Covers the whole screen, to darken or brighten it.
    Ref<Image> _cover;
    Ref<EffectsVolume> _profile;
    std::vector<OptionBrightnessSettingData> _data_table;

    // Applies the player's saved brightness to `_cover`. The exposure of the cameras stays off until a scene
    // calls SetBrightnessEnabled.
    void Initialize();
    // Sets the screen's brightness and the cameras' exposure to the values in a row of `_data_table`. Does
    // nothing if no row has this id.
    void SetBrightnessSwatchParams(int brightnessId);
    void SetBrightnessEnabled(bool enabled);

private:
    ColorAdjustments* Correction() const;
};

}
