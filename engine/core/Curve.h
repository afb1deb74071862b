#pragma once

#include "engine/core/Reflection.h"

namespace engine {

struct CurveKey {
    float time = 0;
    float value = 0;
    // The curve's slopes just before and just after the key.
    float in = 0;
    float out = 0;
    FIELDS(CurveKey, time, value, in, out)
};

// A smooth curve through keys, constant before the first and after the last.
struct Curve {
    std::vector<CurveKey> keys;
    FIELDS(Curve, keys)

    float At(float time) const;
    float Length() const { return keys.empty() ? 0 : keys.back().time; }
    static Curve Linear(float from = 0, float to = 1, float seconds = 1);
    static Curve EaseInOut(float from = 0, float to = 1, float seconds = 1);
};

}
