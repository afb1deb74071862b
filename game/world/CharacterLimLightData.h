#pragma once

#include "game/world/CharacterLimLight.h"

namespace solvane {

// One preset of the rim light, with an entry for each style type.
struct CharacterLimLightData {
    std::vector<std::shared_ptr<CharacterLimLight::Data>> data;
    FIELDS(CharacterLimLightData, data)

    // Returns the entry for the style type `in_id`, or else the first entry; null if there are no entries.
    std::shared_ptr<CharacterLimLight::Data> GetData(int in_id) const;
};

struct CharacterLimLightDataList {
    // How many seconds a light takes at its end to fade to the previous light or the default light.
    float reset_blend_time = 0;
    std::shared_ptr<CharacterLimLight::Data> default_data;
    std::map<int, CharacterLimLightData> data;
    FIELDS(CharacterLimLightDataList, reset_blend_time, default_data, data)

    // Returns the entry of the preset `in_id` for the style type; null if there is no such preset. Don't copy
    // the entry: CharacterLimLight recognises entries by their pointers.
    CharacterLimLight::DataRef GetData(int in_id, int in_style_type) const;
};

}
