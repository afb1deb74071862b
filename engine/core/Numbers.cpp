/*
 * Parses and prints numbers, rounds them, and eases a value towards a target. The ReadNumber
 * overloads share ReadWhole, which accepts a trimmed text only if from_chars consumes all of it.
 */
#include "engine/core/Numbers.h"

#include <charconv>
#include <cmath>

namespace engine {
namespace {

std::string_view Trimmed(std::string_view text) {
    auto space = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && space(text.front()))
        text.remove_prefix(1);
    while (!text.empty() && space(text.back()))
        text.remove_suffix(1);
    // from_chars takes a minus sign but no plus sign, so one plus is dropped. "+-5" keeps its plus
    // and is rejected.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return text;
}

template <class T> bool ReadWhole(std::string_view text, T& value) {
    text = Trimmed(text);
    T read{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    if (error != std::errc() || end != text.data() + text.size() || text.empty()) return false;
    value = read;
    return true;
}

}

bool ReadNumber(std::string_view text, int64_t& value) { return ReadWhole(text, value); }
bool ReadNumber(std::string_view text, uint64_t& value) { return ReadWhole(text, value); }
bool ReadNumber(std::string_view text, double& value) { return ReadWhole(text, value); }

std::string ToText(double value) { return fmt::format("{}", value); }
std::string ToText(float value) { return fmt::format("{}", value); }

double Round(double value) { return std::nearbyint(value); }

float SmoothDamp(float value, float target, float& velocity, float seconds, float step) {
    if (step <= 0) return value;
    // The lower bound avoids a division by zero when `seconds` is 0.
    const float stiffness = 2 / std::max(seconds, 0.0001f);
    // This is the exact solution of a critically damped spring, so long steps stay stable too.
    const float decay = std::exp(-stiffness * step);
    const float distance = value - target;
    const float push = (velocity + stiffness * distance) * step;
    velocity = (velocity - stiffness * push) * decay;
    const float next = target + (distance + push) * decay;
    // A negative product means that the step crossed the target: with a distance of 4 and next -
    // target = -1 it is -4. The movement then ends on the target, at rest.
    if ((next - target) * distance >= 0) return next;
    velocity = 0;
    return target;
}

}
