/*
 * Evaluates a curve piece by piece as cubic Hermite segments, shaped by the values and slopes of
 * the two keys around the time; the keys must be sorted by time.
 */
#include "engine/core/Curve.h"

namespace engine {

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // The checks above leave a key on either side, with b later than a, so length is above zero.
    auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    const CurveKey &a = next[-1], &b = *next;
    float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    // Slopes are per unit of time while t runs from 0 to 1, hence the factor length.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * a.out * length +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * b.in * length;
}

Curve Curve::Linear(float from, float to, float seconds) {
    float slope = seconds > 0 ? (to - from) / seconds : 0;
    return {{{0, from, slope, slope}, {seconds, to, slope, slope}}};
}

Curve Curve::EaseInOut(float from, float to, float seconds) {
    return {{{0, from, 0, 0}, {seconds, to, 0, 0}}};
}

}
