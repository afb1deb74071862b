#pragma once

#include "game/world/CharacterLimLight.h"

namespace solvane {

// One preset: an entry for each style type.
struct CharacterLimLightData {
    std::vector<CharacterLimLight::DataRef> data;
    FIELDS(CharacterLimLightData, data)

    // That of the style type, else the first.
    CharacterLimLight::DataRef GetData(int in_id) const;
};

struct CharacterLimLightDataList {
    // Seconds of the way back to an earlier entry.
    float reset_blend_time = 0;
    CharacterLimLight::DataRef default_data;
    std::map<int, CharacterLimLightData> data;
    FIELDS(CharacterLimLightDataList, reset_blend_time, default_data, data)

    CharacterLimLight::DataRef GetData(int in_id, int in_style_type) const;
};

}
