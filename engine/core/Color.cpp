#include "engine/core/Color.h"

#include <charconv>

namespace engine {

Color ParseColor(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size() || (text.size() != 6 && text.size() != 8))
        return {1, 1, 1, 1};
    if (text.size() == 6) value = value << 8 | 0xff;
    return Color(value >> 24, value >> 16 & 0xff, value >> 8 & 0xff, value & 0xff) / 255.0f;
}

}
