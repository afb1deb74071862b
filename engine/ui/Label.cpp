#include "engine/ui/Label.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

namespace engine {
namespace {

constexpr Color ownColor = {1, 1, 1, -1};

Color NamedColor(std::string_view name) {
    static const std::map<std::string_view, Color> colors = {
        {"red", {1, 0, 0, 1}},   {"green", {0, 0.5f, 0, 1}},  {"blue", {0, 0, 1, 1}},
        {"white", {1, 1, 1, 1}}, {"black", {0, 0, 0, 1}},     {"yellow", {1, 1, 0, 1}},
        {"cyan", {0, 1, 1, 1}},  {"orange", {1, 0.5f, 0, 1}}, {"purple", {0.6f, 0, 0.8f, 1}}};
    auto at = colors.find(name);
    return at == colors.end() ? ParseColor(name) : at->second;
}

// "20", "150%" or "1.2em" of a size.
float Measure(std::string_view text, float size) {
    double value = 0;
    float unit = 1;
    if (text.ends_with('%')) {
        text.remove_suffix(1);
        unit = size / 100;
    } else if (text.ends_with("em")) {
        text.remove_suffix(2);
        unit = size;
    } else if (text.ends_with("px"))
        text.remove_suffix(2);
    return ReadNumber(text, value) ? float(value) * unit : size;
}

struct Mark {
    std::string_view name, value;
    Color tint = {1, 1, 1, 1};
};

// "size=20", "sprite=2" or "sprite name="X" color=#FF0000".
Mark ParseMark(std::string_view text) {
    const size_t equals = text.find_first_of("= ");
    Mark mark{text.substr(0, equals), equals == std::string_view::npos ? "" : text.substr(equals + 1)};
    if (mark.value.starts_with("name=")) mark.value.remove_prefix(5);
    if (const size_t color = mark.value.find(" color=");
        mark.name == "sprite" && color != std::string_view::npos) {
        mark.tint = NamedColor(mark.value.substr(color + 7));
        mark.value = mark.value.substr(0, color);
    }
    if (mark.value.size() > 1 && mark.value.front() == '"' && mark.value.back() == '"')
        mark.value = mark.value.substr(1, mark.value.size() - 2);
    return mark;
}

// Characters that don't begin a line, and those that don't end one.
bool StaysBehind(char32_t c) {
    return std::u32string_view(U"、。，．・：；？！）］｝」』】〉》〕ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョ"
                               U"ヮ々゛゜…‥,.!?:;)]}%’”")
               .find(c) != std::u32string_view::npos;
}
bool StaysBefore(char32_t c) {
    return std::u32string_view(U"（［｛「『【〈《〔([{‘“").find(c) != std::u32string_view::npos;
}
bool IsWord(char32_t c) { return c > ' ' && c < 0x2000 && !StaysBehind(c) && !StaysBefore(c); }
bool StayTogether(char32_t before, char32_t c) {
    return StaysBehind(c) || StaysBefore(before) || (IsWord(before) && IsWord(c)) || c == ' ';
}
// In texts without spaces: words end in these letters, or with a mark.
bool IsHiragana(char32_t c) { return c >= 0x3041 && c <= 0x309f; }
bool BeginsWord(char32_t before, char32_t c) {
    return !IsHiragana(c) && (IsHiragana(before) || StaysBehind(before) || before == ' ');
}

}

void Label::ReadMarks(float baseSize) {
    pieces_.clear();
    std::vector<float> sizes = {baseSize}, lifts = {0};
    std::vector<Color> colors = {ownColor};
    int bold = weight == FontWeight::Bold;
    float extra = 0;
    auto add = [&](char32_t c, float advance, Sprite sprite = {}) {
        pieces_.push_back({c, sizes.back(), bold > 0 ? FontWeight::Bold : FontWeight::Regular, colors.back(),
                           lifts.back(), advance, std::move(sprite)});
    };
    auto pop = [](auto& stack) {
        if (stack.size() > 1) stack.pop_back();
    };
    // False when it is no mark.
    auto apply = [&](std::string_view mark) {
        const auto [name, value, tint] = ParseMark(mark);
        float size = sizes.back();
        if (name == "b")
            ++bold;
        else if (name == "/b")
            --bold;
        else if (name == "color")
            colors.push_back(NamedColor(value));
        else if (name == "/color")
            pop(colors);
        else if (name == "size")
            sizes.push_back(Measure(value, baseSize));
        else if (name == "/size")
            pop(sizes);
        else if (name == "voffset")
            lifts.push_back(Measure(value, size));
        else if (name == "/voffset")
            pop(lifts);
        else if (name == "cspace")
            extra = Measure(value, size);
        else if (name == "/cspace")
            extra = 0;
        else if (name == "space")
            add(' ', Measure(value, size));
        else if (name == "br")
            add('\n', 0);
        else if (name == "sprite") {
            Sprite sprite = sprites ? sprites(value) : Sprite();
            if (sprites && !sprite) return true;
            glm::vec2 own = sprite.Size();
            add(0xfffc, own.y > 0 ? own.x / own.y * size * 1.2f : size, std::move(sprite));
            pieces_.back().tint = tint;
        } else if (name != "u" && name != "/u" && name != "i" && name != "/i" && name != "nobr" &&
                   name != "/nobr")
            return false;
        return true;
    };

    for (std::string_view rest = text; !rest.empty();) {
        size_t close = marks && rest.front() == '<' ? rest.find('>') : std::string_view::npos;
        if (close != std::string_view::npos && apply(rest.substr(1, close - 1))) {
            rest.remove_prefix(close + 1);
            continue;
        }
        size_t next = std::min(rest.find('<', 1), rest.size());
        for (char32_t c : Decode(rest.substr(0, next))) {
            if (c == '\r') continue;
            FontWeight face = bold > 0 ? FontWeight::Bold : FontWeight::Regular;
            add(c, (c < ' ' ? 0 : Font::Advance(c, face) * sizes.back()) + extra);
        }
        rest.remove_prefix(next);
    }
}

void Label::BreakLines(float width) {
    lines_.clear();
    size_t begin = 0, lastBreak = 0;
    float used = 0, usedAtBreak = 0;
    auto close = [&](size_t end, float lineWidth) {
        float size = begin < end ? 0 : look_.fontSize;
        for (size_t i = begin; i < end; ++i)
            size = std::max(size, pieces_[i].size);
        lines_.push_back({begin, end, lineWidth, size * 1.4f + lineSpacing});
    };
    // The last letters of a paragraph don't stand alone: the end of the line before joins them.
    size_t paragraph = 0;
    auto closeParagraph = [&](size_t end) {
        close(end, used);
        if (lines_.size() < paragraph + 2) return;
        Line &last = lines_.back(), &before = lines_[lines_.size() - 2];
        const float few = look_.fontSize * 5;
        if (last.width >= few) return;
        size_t best = 0;
        float moved = 0, bestMoved = 0;
        for (size_t i = before.end; --i > before.begin;) {
            moved += pieces_[i].advance;
            if (last.width + moved > before.width - moved || last.width + moved > few * 2.5f) break;
            const char32_t previous = pieces_[i - 1].character, c = pieces_[i].character;
            if (last.width + moved < few || StayTogether(previous, c)) continue;
            const bool isWord = BeginsWord(previous, c);
            if (best == 0 || isWord) {
                best = i;
                bestMoved = moved;
            }
            if (isWord) break;
        }
        if (best == 0) return;
        before.end = last.begin = best;
        before.width -= bestMoved;
        last.width += bestMoved;
    };
    for (size_t i = 0; i < pieces_.size(); ++i) {
        const Piece& piece = pieces_[i];
        if (piece.character == '\n') {
            closeParagraph(i);
            paragraph = lines_.size();
            begin = lastBreak = i + 1;
            used = 0;
            continue;
        }
        if (i > begin) {
            char32_t before = pieces_[i - 1].character, c = piece.character;
            if (!StayTogether(before, c)) {
                lastBreak = i;
                usedAtBreak = used;
            }
        }
        if (look_.wrap && used + piece.advance > width + 0.01f && i > begin && piece.character != ' ') {
            // A word longer than the line is broken anywhere.
            if (lastBreak <= begin) {
                lastBreak = i;
                usedAtBreak = used;
            }
            close(lastBreak, usedAtBreak);
            used -= usedAtBreak;
            begin = lastBreak;
        }
        used += piece.advance;
    }
    if (!pieces_.empty()) closeParagraph(pieces_.size());
    textSize_ = {0, 0};
    for (const Line& line : lines_)
        textSize_ = {std::max(textSize_.x, line.width), textSize_.y + line.height};
}

void Label::LayOut(float width, float size) {
    Look look{text, size, width, lineSpacing, weight, wrap, marks};
    if (look == look_) return;
    look_ = std::move(look);
    ReadMarks(size);
    BreakLines(width);
}

int Label::CharacterCount() {
    LayOut(rect().Area().x, fontSize);
    return int(pieces_.size());
}

int Label::LineCount() {
    LayOut(rect().Area().x, fontSize);
    return int(lines_.size());
}

int Label::LineOf(int character) {
    int line = 0, last = LineCount() - 1;
    while (line < last && lines_[size_t(line) + 1].begin <= size_t(character))
        ++line;
    return line;
}

float Label::LineEnd(int line) {
    int count = std::min(line + 1, LineCount());
    float end = 0;
    for (int i = 0; i < count; ++i)
        end += lines_[size_t(i)].height;
    return end;
}

glm::vec2 Label::TextSize(float width) {
    Look look{text, fontSize, width, lineSpacing, weight, wrap, marks};
    if (look == measured_) return ownSize_;
    LayOut(width, fontSize);
    measured_ = std::move(look);
    return ownSize_ = textSize_;
}

float Label::FittingSize(glm::vec2 area) {
    Look wanted{text, maxSize, area.x, lineSpacing, weight, wrap, marks};
    glm::vec2 limits(minSize, area.y);
    if (wanted == fitted_ && limits == fittedLimits_) return fittingSize_;
    auto fits = [&](float size) {
        LayOut(area.x, size);
        return textSize_.x <= area.x + 0.5f && textSize_.y <= area.y + 0.5f;
    };
    fittingSize_ = maxSize;
    if (!fits(maxSize)) {
        float low = minSize, high = maxSize;
        while (high - low > 0.5f) {
            float middle = (low + high) / 2;
            (fits(middle) ? low : high) = middle;
        }
        fittingSize_ = std::floor(low);
    }
    fitted_ = std::move(wanted);
    fittedLimits_ = limits;
    return fittingSize_;
}

void Label::Draw(DrawList& list, glm::vec2 area) {
    if (text.empty() || (fontSize <= 0 && !autoSize)) return;
    LayOut(area.x, autoSize ? FittingSize(area) : fontSize);
    Color shown = Shown();
    // Letters are made in the size in which they appear, so that they stay sharp.
    glm::mat3x2 toScreen = rect().ToScreen();
    float scale = std::max(glm::length(toScreen[1]), 0.01f);
    // Lines that don't fit are left out, from the end.
    size_t count = lines_.size();
    float height = textSize_.y;
    while (overflow != Overflow::Show && count > 1 && height > area.y + lines_[count - 1].height / 4)
        height -= lines_[--count].height;
    float rest = area.y - height;
    float y = vertical == Align::Start ? 0 : vertical == Align::Middle ? rest / 2 : rest;
    for (size_t row = 0; row < count; ++row) {
        const Line& line = lines_[row];
        bool goesOn = overflow == Overflow::Ellipsis && row + 1 == count && count < lines_.size();
        float gap = area.x - line.width;
        float x = horizontal == Align::Start ? 0 : horizontal == Align::Middle ? gap / 2 : gap;
        bool cut = overflow != Overflow::Show && gap < -0.5f;
        if (cut) x = 0;
        float base = y + (line.height - lineSpacing) * 0.5f;
        for (size_t i = line.begin; i < line.end && float(i) < visibleCharacters; ++i) {
            const Piece& piece = pieces_[i];
            float room = area.x - (overflow == Overflow::Ellipsis ? piece.size * 0.6f : 0);
            bool last = (cut && x + piece.advance > room + 0.01f) || (goesOn && i + 1 == line.end);
            if (last && overflow == Overflow::Cut) break;
            Color color = piece.color.a < 0 ? shown : Faded(piece.color, shown.a);
            color.a *= std::min(visibleCharacters - float(i), 1.0f);
            glm::vec2 pen(x, base + piece.size * 0.36f - piece.lift);
            if (piece.sprite)
                list.AddPicture({pen - glm::vec2(0, piece.size), {piece.advance, piece.size * 1.2f}},
                                piece.sprite.picture, Faded(piece.tint, color.a), piece.sprite.part);
            else if (piece.character != 0xfffc) {
                char32_t c = last ? U'…' : piece.character;
                int size = int(std::lround(piece.size * scale));
                if (outline > 0)
                    list.AddGlyph(
                        pen, Font::Get(c, size, piece.weight, std::max(int(std::lround(outline * scale)), 1)),
                        Faded(outlineColor, color.a), scale);
                list.AddGlyph(pen, Font::Get(c, size, piece.weight), color, scale);
            }
            if (last) break;
            x += piece.advance;
        }
        y += line.height;
    }
}

}
