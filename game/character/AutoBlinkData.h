#pragma once

#include "engine/core/Curve.h"

namespace solvane {

// How characters blink by themselves.
struct AutoBlinkData {
    std::map<std::string, Curve> autoBlinkCurveDatas;
    // Seconds from one blink to the next.
    float intervalMin = 0;
    float intervalMax = 0;
    // How many blinks of a hundred are followed by another at once, and after how long.
    float consecutiveRatio = 0;
    float consecutiveInterval = 0;
    FIELDS(AutoBlinkData, autoBlinkCurveDatas, intervalMin, intervalMax, consecutiveRatio,
           consecutiveInterval)
};

}
