#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

enum class Overflow : uint8_t { Show, Ellipsis, Cut };

// Text with marks: <b>, <color=#RRGGBB|red…>, <size=20|150%|1.2em>, <sprite=2|name="X" color=#RRGGBB>,
// <voffset=0.5em>, <space=1em>, <cspace=-0.1em>, <br>; each but the last three ends with </…>. Unknown marks
// are shown as they stand.
class Label : public Graphic {
public:
    std::string text;
    float fontSize = 32;
    FontWeight weight = FontWeight::Regular;
    Align horizontal = Align::Start;
    Align vertical = Align::Middle;
    bool wrap = true;
    bool marks = true;
    Overflow overflow = Overflow::Show;
    float lineSpacing = 0;
    // Shrinks or grows the text to its area within these sizes.
    bool autoSize = false;
    float minSize = 10;
    float maxSize = 72;
    // How many characters show, for texts that appear letter by letter; a part of one is its opacity.
    float visibleCharacters = std::numeric_limits<float>::max();
    float outline = 0;
    Color outlineColor = {0, 0, 0, 1};
    // Lies behind the letters and a little around them, for text over pictures. Clear: there is none.
    Color plate = {0, 0, 0, 0};
    // Finds the picture of a <sprite> by its name or number.
    std::function<Sprite(std::string_view)> sprites;

    int CharacterCount();
    int LineCount();
    // The line of a character, from 0, and how far below the text's top a line ends.
    int LineOf(int character);
    float LineEnd(int line);
    // The text's own size at its font size.
    glm::vec2 TextSize(float width = 1e6f);

    void Draw(DrawList& list, glm::vec2 area) override;
    std::optional<glm::vec2> Preferred(float width) override { return TextSize(width); }

private:
    struct Piece {
        char32_t character;
        float size;
        FontWeight weight;
        // Opacity below 0 stands for the label's own colour.
        Color color;
        float lift;
        float advance;
        Sprite sprite;
        Color tint = {1, 1, 1, 1};
    };
    struct Line {
        size_t begin, end;
        float width, height;
    };
    struct Look {
        std::string text;
        float fontSize, width, lineSpacing;
        FontWeight weight;
        bool wrap, marks;
        bool operator==(const Look&) const = default;
    };

    class MarkReader;
    class LineBreaker;
    void LayOut(float width, float size);
    float FittingSize(glm::vec2 area);
    void DrawPlate(DrawList& list, glm::vec2 area, float top, float height);

    Look look_ = {};
    std::vector<Piece> pieces_;
    std::vector<Line> lines_;
    glm::vec2 textSize_ = {0, 0};
    // What was measured last, and the size that last fitted: both are asked for in every frame.
    Look measured_ = {};
    glm::vec2 ownSize_ = {0, 0};
    Look fitted_ = {};
    glm::vec2 fittedLimits_ = {0, 0};
    float fittingSize_ = 0;
};

}
