#pragma once

#include "game/world/CharacterLimLight.h"

namespace solvane {

// One preset: an entry for each style type.
struct CharacterLimLightData {
    std::vector<std::shared_ptr<CharacterLimLight::Data>> data;
    FIELDS(CharacterLimLightData, data)

    // That of the style type, else the first; none when there are none.
    std::shared_ptr<CharacterLimLight::Data> GetData(int in_id) const;
};

struct CharacterLimLightDataList {
    // Seconds of the way back to an earlier entry.
    float reset_blend_time = 0;
    std::shared_ptr<CharacterLimLight::Data> default_data;
    std::map<int, CharacterLimLightData> data;
    FIELDS(CharacterLimLightDataList, reset_blend_time, default_data, data)

    // The entry itself, not a copy, so that it is known again; it takes the preset's id.
    CharacterLimLight::DataRef GetData(int in_id, int in_style_type) const;
};

}
