#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

struct OptionBrightnessSettingData {
    int brightness_id = 0;
    // Of the screen's colour adjustment, and of the screen itself.
    float brightness_value = 0;
    float mat_value = 1;
    FIELDS(OptionBrightnessSettingData, brightness_id, brightness_value, mat_value)
};

// How bright the whole screen is, in the steps that the options offer.
class BrightnessManager final : public SingletonBehaviour<BrightnessManager> {
public:
    std::vector<OptionBrightnessSettingData> _data_table;

    // Applies the saved step.
    void Initialize();
    // A step without a row is not applied.
    void SetBrightnessSwatchParams(int brightnessId);
};

}
