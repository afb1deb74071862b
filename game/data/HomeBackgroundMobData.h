#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The people in the background of the home screen, which are flat pictures.
struct HomeBackgroundMobData {
    struct Data {
        // Asset keys of the pictures that appear one after the other in the same place.
        std::vector<std::string> mobImages;
        // Seconds until the next picture.
        float showTime = 10;
        glm::vec2 offset = {0, 0};
        FIELDS(Data, mobImages, showTime, offset)
    };
    std::vector<Data> datas;
    FIELDS(HomeBackgroundMobData, datas)
};

}
