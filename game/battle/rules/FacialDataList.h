#pragma once

#include "game/world/FaceEmotionController.h"

namespace solvane::Battle {

// One expression of a face.
struct FacialDataList {
    std::string memo;
    FaceEmotionController::Tracks list;
    // Its end in seconds; found from the curves when it isn't set.
    mutable float time = 0;
    FIELDS(FacialDataList, memo, list, time)

    float GetFacialAnimEnd() const;
};

}
