#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

enum class Overflow : uint8_t { Show, Ellipsis, Cut };

// Shows text. If `markup` is true, the text may contain these tags (unknown tags are shown as text):
// - with an end tag: <b>, <color=#RRGGBB|red…>, <size=20|150%|1.2em>, <voffset=0.5em>, <cspace=-0.1em>
// - without an end tag: <sprite=2|name="X" color=#RRGGBB>, <space=1em>, <br>
class Label : public Graphic {
public:
    std::string text;
    float fontSize = 32;
    FontWeight weight = FontWeight::Regular;
    Align horizontal = Align::Start;
    Align vertical = Align::Middle;
    bool wrap = true;
    bool markup = true;
    Overflow overflow = Overflow::Show;
    float lineSpacing = 0;
    // Whether the label uses the largest font size, from `minSize` to `maxSize`, at which the text fits into
    // its area.
    bool autoSize = false;
    float minSize = 10;
    float maxSize = 72;
    // The number of visible characters, for texts that appear letter by letter. With 2.5 the third one is
    // half transparent.
    float visibleCharacters = std::numeric_limits<float>::max();
    float outline = 0;
    Color outlineColor = {0, 0, 0, 1};
    // The colour of a plate behind the text, which makes it readable over pictures. If the colour is
    // transparent, there is no plate.
    Color plate = {0, 0, 0, 0};
    // Finds the picture of a <sprite> by its name or number. If the picture changes, the label follows.
    std::function<Sprite(std::string_view)> findSprite;

    int CharacterCount();
    int LineCount();
    // LineOf returns the index of the line that contains a character. LineEnd returns the distance from the
    // text's top to the lower edge of a line.
    int LineOf(int character);
    float LineEnd(int line);
    // Returns the size that the text needs at `fontSize` if its lines are at most `width` long.
    glm::vec2 TextSize(float width = 1e6f);

    void Draw(DrawList& list, glm::vec2 area) override;
    std::optional<glm::vec2> Preferred(float width) override { return TextSize(width); }

private:
    struct Piece {
        char32_t character;
        float size;
        FontWeight weight;
        // The text's colour. If its opacity is negative, the label's own colour is used.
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
        bool wrap, markup;
        bool operator==(const Look&) const = default;
    };

    class MarkReader;
    class LineBreaker;
    // Discards the stored layouts if a sprite in the text has another picture now.
    void DropOutdatedLayout();
    void LayOut(float width, float size);
    float FittingSize(glm::vec2 area);
    void DrawPlate(DrawList& list, glm::vec2 area, float top, float height);

    Look look_ = {};
    std::vector<Piece> pieces_;
    // The names of the text's sprites, and the pictures that the layout was made with.
    std::vector<std::pair<std::string, std::shared_ptr<const Picture>>> pictures_;
    std::vector<Line> lines_;
    glm::vec2 textSize_ = {0, 0};
    // The last arguments and results of TextSize and FittingSize. As both are called in every frame, they
    // reuse the results while the arguments stay the same.
    Look measuredLook_ = {};
    glm::vec2 ownSize_ = {0, 0};
    Look fittedLook_ = {};
    glm::vec2 fittedLimits_ = {0, 0};
    float fittingSize_ = 0;
};

}
