#pragma once

namespace engine {

// Numbers as text, the same on every device whatever its language.

// The whole text as a decimal number, white space around it allowed; false, and no change, when it is none or
// out of range.
bool ReadNumber(std::string_view text, int64_t& value);
bool ReadNumber(std::string_view text, uint64_t& value);
bool ReadNumber(std::string_view text, double& value);
template <std::integral T> bool ReadNumber(std::string_view text, T& value) {
    std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t> wide = 0;
    if (!ReadNumber(text, wide) || !std::in_range<T>(wide)) return false;
    value = T(wide);
    return true;
}

// The nearest number that fits, for sums with numbers from outside.
template <std::integral T> T Fit(int64_t value) {
    return T(std::clamp<int64_t>(value, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}

// The shortest text that reads back the same number.
std::string ToText(double value);
std::string ToText(float value);

// Ties go to the even neighbour.
double Round(double value);

// Follows a target like something on a damped spring, which never swings past it. It takes about `seconds`;
// `velocity` belongs to the value, from step to step.
float SmoothDamp(float value, float target, float& velocity, float seconds, float step);

}
