/*
 * Evaluates colour and opacity separately, each by linear interpolation between the two keys
 * around the given time, so both key lists must be sorted by time.
 */
#include "engine/core/Gradient.h"

namespace engine {

template <class Key, class Value>
static Value ValueAt(const std::vector<Key>& keys, Value Key::* value, float time, Value otherwise) {
    if (keys.empty()) return otherwise;
    auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().*value;
    if (next == keys.end()) return keys.back().*value;
    // Here next[-1].time <= time < next->time, so the divisor is positive even if several keys
    // share a time.
    float share = (time - next[-1].time) / (next->time - next[-1].time);
    return next[-1].*value * (1 - share) + (*next).*value * share;
}

Color Gradient::At(float time) const {
    return {ValueAt(colors, &ColorKey::color, time, glm::vec3(1)),
            ValueAt(alphas, &AlphaKey::alpha, time, 1.0f)};
}

Gradient Gradient::Between(Color from, Color to) {
    return {{{glm::vec3(from), 0}, {glm::vec3(to), 1}}, {{from.a, 0}, {to.a, 1}}};
}

}
