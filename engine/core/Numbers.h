#pragma once

namespace engine {

// Conversions between numbers and text, which don't depend on the device's language.

// Reads a text that is a decimal number, with or without white space around it. Returns false, and leaves
// `value` as it is, if the text is no number or out of range.
bool ReadNumber(std::string_view text, int64_t& value);
bool ReadNumber(std::string_view text, uint64_t& value);
bool ReadNumber(std::string_view text, double& value);
template <std::integral T> bool ReadNumber(std::string_view text, T& value) {
    std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t> wide = 0;
    if (!ReadNumber(text, wide) || !std::in_range<T>(wide)) return false;
    value = T(wide);
    return true;
}

// Returns the nearest number that T can hold. For sums with numbers from files or the server, which may be
// too large.
template <std::integral T> T SaturatingCast(int64_t value) {
    return T(std::clamp<int64_t>(value, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}

// Returns the shortest text from which ReadNumber gets the same number.
std::string ToText(double value);
std::string ToText(float value);

// Rounds to the nearest integer; halves are rounded to the even neighbour.
double Round(double value);

// Moves a value towards a target like a damped spring, without overshooting. The movement takes about
// `seconds`. Pass the same `velocity` in every step; it starts at 0.
float SmoothDamp(float value, float target, float& velocity, float seconds, float step);

}
