#pragma once

namespace engine {

enum class FontWeight : uint8_t { Regular, Bold };

// The size of a glyph, its position relative to the pen, and its place in the atlas, in pixels.
struct Glyph {
    float advance = 0;
    glm::vec2 offset = {0, 0};
    glm::vec2 size = {0, 0};
    glm::vec2 place = {0, 0};
};

// The game's typeface. The optional file content/settings/fonts.json selects other font files than the
// default ones. Text can be measured without a graphics device.
class Font {
public:
    // Returns a glyph. `size` is in pixels. `outline` makes the glyph thicker by this many pixels on all
    // sides.
    static const Glyph& Get(char32_t character, int size, FontWeight weight = FontWeight::Regular,
                            int outline = 0);
    // Returns how far the pen moves after a character, as a fraction of the font size. Doesn't rasterise the
    // glyph.
    static float Advance(char32_t character, FontWeight weight = FontWeight::Regular);

    // The texture of all glyphs; its alpha is in the red channel.
    static unsigned Atlas();
};

}
