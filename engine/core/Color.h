#pragma once

namespace engine {

// Red, green, blue and opacity from 0 to 1.
using Color = glm::vec4;

// Reads "#RRGGBB" or "#RRGGBBAA". Returns white for other texts.
Color ParseColor(std::string_view text);
// The contrast ratio of text in one colour on the other, from 1 to 21. Opacity doesn't count.
float Contrast(Color a, Color b);
inline Color Faded(Color color, float opacity) { return {color.r, color.g, color.b, color.a * opacity}; }

}
