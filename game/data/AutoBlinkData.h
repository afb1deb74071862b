#pragma once

#include "engine/core/Curve.h"

namespace solvane {

// How characters blink by themselves.
struct AutoBlinkData {
    // Of each blend shape's weight, from 0 to 1, over the seconds of a blink.
    std::map<std::string, Curve> autoBlinkCurveDatas;
    // Seconds from one blink to the next.
    float intervalMin = 3;
    float intervalMax = 6;
    // How many blinks of one are followed by another at once, and after how long.
    float consecutiveRatio = 0.3f;
    float consecutiveInterval = 0.05f;
    FIELDS(AutoBlinkData, autoBlinkCurveDatas, intervalMin, intervalMax, consecutiveRatio,
           consecutiveInterval)
};

}
