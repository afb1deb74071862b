#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// The flat people in the background of the home screen.
struct HomeBackgroundMobData {
    struct Data {
        // Asset keys of what one figure shows in turn.
        std::vector<std::string> mobImages;
        // Seconds until the next.
        float showTime = 10;
        glm::vec2 offset = {0, 0};
        FIELDS(Data, mobImages, showTime, offset)
    };
    std::vector<Data> datas;
    FIELDS(HomeBackgroundMobData, datas)
};

}
