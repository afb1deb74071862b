/*
 * Reads colours from hexadecimal text and compares the brightness of two colours.
 */
#include "engine/core/Color.h"

#include <charconv>

namespace engine {

Color ParseColor(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    // Anything but exactly six or eight hexadecimal digits gives opaque white.
    if (error != std::errc() || end != text.data() + text.size() || (text.size() != 6 && text.size() != 8))
        return {1, 1, 1, 1};
    // Without alpha digits the colour is opaque: ff8000 becomes ff8000ff.
    if (text.size() == 6) value = value << 8 | 0xff;
    return Color(value >> 24, value >> 16 & 0xff, value >> 8 & 0xff, value & 0xff) / 255.0f;
}

static float Luminance(Color color) {
    const auto linear = [](float value) {
        return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}

// The order of the arguments doesn't matter, and alpha is ignored. Black and white give 1.05 /
// 0.05 = 21, equal colours 1.
float Contrast(Color a, Color b) {
    const auto [dark, light] = std::minmax({Luminance(a), Luminance(b)});
    return (light + 0.05f) / (dark + 0.05f);
}

}
