#pragma once

#include "engine/core/Curve.h"

namespace solvane {

struct AutoBlinkData {
    // The weight of each blend shape, from 0 to 1, over the seconds of a blink.
    std::map<std::string, Curve> autoBlinkCurveDatas;
    // Seconds from one blink to the next.
    float intervalMin = 3;
    float intervalMax = 6;
    // The chance (0 to 1) that a blink is followed by another at once, and the seconds between the two.
    float consecutiveRatio = 0.3f;
    float consecutiveInterval = 0.05f;
    FIELDS(AutoBlinkData, autoBlinkCurveDatas, intervalMin, intervalMax, consecutiveRatio,
           consecutiveInterval)
};

}
