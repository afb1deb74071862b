#pragma once

namespace engine {

enum class FontWeight : uint8_t { Regular, Bold };

// A glyph's place around the pen and in the atlas, in pixels.
struct Glyph {
    float advance = 0;
    glm::vec2 offset = {0, 0};
    glm::vec2 size = {0, 0};
    glm::vec2 place = {0, 0};
};

// The game's one typeface (settings/fonts.json names its files), measured with or without a device.
class Font {
public:
    // Sizes are in pixels; `outline` thickens the glyph on all sides.
    static const Glyph& Get(char32_t character, int size, FontWeight weight = FontWeight::Regular,
                            int outline = 0);
    // How far the pen moves, as a part of the size. Measuring draws no glyph.
    static float Advance(char32_t character, FontWeight weight = FontWeight::Regular);

    // The texture of all glyphs; its alpha is in the red channel.
    static unsigned Atlas();
};

}
