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

// Reads a length such as "20", "150%" or "1.2em". Percentages and "em" are relative to `size`.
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

// Reads a markup tag without its brackets, such as `size=20` or `sprite name="X" color=#FF0000`.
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

// Characters that must not begin a line (StaysBehind), and characters that must not end one (StaysBefore).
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
bool IsHiragana(char32_t c) { return c >= 0x3041 && c <= 0x309f; }
// Guesses whether a new word begins with `c`: in Japanese, mostly after hiragana or a punctuation mark.
bool BeginsWord(char32_t before, char32_t c) {
    return !IsHiragana(c) && (IsHiragana(before) || StaysBehind(before) || before == ' ');
}
bool IsKatakana(char32_t c) { return c >= 0x30a1 && c <= 0x30ff && c != U'・'; }
bool IsKanji(char32_t c) { return c == U'々' || (c >= 0x4e00 && c <= 0x9fff); }
// Whether the character is a polite prefix, as in お店 and ご飯.
bool IsPolite(char32_t c, char32_t after) { return (c == U'お' || c == U'ご') && IsKanji(after); }
bool IsWithinWord(char32_t before, char32_t c, char32_t after) {
    if (IsPolite(c, after)) return false;
    if (IsHiragana(c)) return IsHiragana(before) || IsKatakana(before) || IsKanji(before);
    return IsPolite(before, c) || (IsKatakana(before) && IsKatakana(c)) || (IsKanji(before) && IsKanji(c));
}

}

// Splits a text into characters and sprites, and gives them the look that markup tags such as <b> set.
class Label::MarkReader {
public:
    MarkReader(Label& label, float baseSize)
        : label_(label), sizes_{baseSize}, bold_(label.weight == FontWeight::Bold) {}

    void Read(std::string_view rest) {
        while (!rest.empty()) {
            const size_t close =
                label_.markup && rest.front() == '<' ? rest.find('>') : std::string_view::npos;
            if (close != std::string_view::npos && Apply(ParseMark(rest.substr(1, close - 1)))) {
                rest.remove_prefix(close + 1);
                continue;
            }
            const size_t next = std::min(rest.find('<', 1), rest.size());
            for (const char32_t c : Decode(rest.substr(0, next)))
                if (c != '\r') Add(c, (c < ' ' ? 0 : Font::Advance(c, Face()) * Size()) + extra_);
            rest.remove_prefix(next);
        }
    }

private:
    float Size() const { return sizes_.back(); }
    FontWeight Face() const { return bold_ > 0 ? FontWeight::Bold : FontWeight::Regular; }

    void Add(char32_t c, float advance) {
        label_.pieces_.push_back({c, Size(), Face(), colors_.back(), lifts_.back(), advance, {}});
    }

    void AddSprite(const Mark& mark) {
        Sprite sprite;
        if (label_.findSprite) {
            sprite = label_.findSprite(mark.value);
            label_.pictures_.emplace_back(mark.value, sprite.picture);
            if (!sprite) return;
        }
        const glm::vec2 own = sprite.Size();
        Add(0xfffc, own.y > 0 ? own.x / own.y * Size() * 1.2f : Size());
        label_.pieces_.back().sprite = std::move(sprite);
        label_.pieces_.back().tint = mark.tint;
    }

    // Applies a markup tag. Returns false if the tag is unknown.
    bool Apply(const Mark& mark) {
        const auto& [name, value, tint] = mark;
        if (name == "b")
            ++bold_;
        else if (name == "/b")
            --bold_;
        else if (name == "color")
            colors_.push_back(NamedColor(value));
        else if (name == "/color")
            End(colors_);
        else if (name == "size")
            sizes_.push_back(Measure(value, sizes_.front()));
        else if (name == "/size")
            End(sizes_);
        else if (name == "voffset")
            lifts_.push_back(Measure(value, Size()));
        else if (name == "/voffset")
            End(lifts_);
        else if (name == "cspace")
            extra_ = Measure(value, Size());
        else if (name == "/cspace")
            extra_ = 0;
        else if (name == "space")
            Add(' ', Measure(value, Size()));
        else if (name == "br")
            Add('\n', 0);
        else if (name == "sprite")
            AddSprite(mark);
        else
            return IsUnseen(name);
        return true;
    }

    // Whether this is the name of a tag that is accepted but has no effect, such as <u>.
    static bool IsUnseen(std::string_view name) {
        if (name.starts_with('/')) name.remove_prefix(1);
        return name == "u" || name == "i" || name == "nobr";
    }

    template <class T> static void End(std::vector<T>& looks) {
        if (looks.size() > 1) looks.pop_back();
    }

    Label& label_;
    std::vector<float> sizes_, lifts_ = {0};
    std::vector<Color> colors_ = {ownColor};
    int bold_;
    float extra_ = 0;
};

// Splits the pieces of a text into lines.
class Label::LineBreaker {
public:
    LineBreaker(Label& label, float width) : label_(label), width_(width) {}

    void Break() {
        for (size_t i = 0; i < Pieces().size(); ++i) {
            const Piece& piece = Pieces()[i];
            if (piece.character == '\n') {
                EndParagraph(i);
                continue;
            }
            if (i > begin_ && !StayTogether(Pieces()[i - 1].character, piece.character)) RememberBreak(i);
            if (label_.look_.wrap && used_ + piece.advance > width_ + 0.01f && i > begin_ &&
                piece.character != ' ') {
                // A word that is longer than the line may be broken anywhere.
                if (break_ <= begin_) RememberBreak(i);
                EndLine(break_, usedAtBreak_);
            }
            used_ += piece.advance;
        }
        if (!Pieces().empty()) EndParagraph(Pieces().size());
    }

private:
    const std::vector<Piece>& Pieces() const { return label_.pieces_; }

    void RememberBreak(size_t at) {
        break_ = at;
        usedAtBreak_ = used_;
    }

    void EndLine(size_t end, float width) {
        float size = begin_ < end ? 0 : label_.look_.fontSize;
        for (size_t i = begin_; i < end; ++i)
            size = std::max(size, Pieces()[i].size);
        label_.lines_.push_back({begin_, end, width, size * 1.4f + label_.lineSpacing});
        begin_ = end;
        used_ -= width;
    }

    void EndParagraph(size_t end) {
        EndLine(end, used_);
        const bool isBroken = label_.lines_.size() >= paragraph_ + 2;
        if (isBroken) FillLastLine(false);
        for (size_t row = label_.lines_.size(); --row > paragraph_;)
            KeepWord(label_.lines_[row - 1], label_.lines_[row]);
        // If the last line still begins within a word, move the line break once more. This time the last line
        // may become a little longer than the line before it.
        if (isBroken && !IsBetweenWords(label_.lines_.back().begin)) {
            FillLastLine(true);
            KeepWord(label_.lines_[label_.lines_.size() - 2], label_.lines_.back());
        }
        paragraph_ = label_.lines_.size();
        // The next paragraph begins after the line break character.
        begin_ = break_ = end + 1;
    }

    bool IsOneWord(size_t begin, size_t end) const {
        for (size_t i = begin + 1; i <= end; ++i) {
            const char32_t c = Pieces()[i].character;
            if (IsHiragana(c) || !IsWithinWord(Pieces()[i - 1].character, c, 0)) return false;
        }
        return true;
    }

    bool IsBetweenWords(size_t at) const {
        const char32_t previous = Pieces()[at - 1].character, c = Pieces()[at].character;
        const char32_t after = at + 1 < Pieces().size() ? Pieces()[at + 1].character : 0;
        return !StayTogether(previous, c) && !IsWithinWord(previous, c, after);
    }

    // If the last line of a paragraph is very short, moves the end of the previous line to the last line. The
    // second try may make the last line a little longer than the previous line.
    void FillLastLine(bool isSecondTry) {
        Line &last = label_.lines_.back(), &before = label_.lines_[label_.lines_.size() - 2];
        const float letter = label_.look_.fontSize;
        // A last line that is narrower than `few` is too short. If a single word fills both lines, `few` is
        // half of the previous line's width, so that the word is broken near its middle.
        const float few = IsOneWord(before.begin, last.begin) ? before.width / 2
                          : isSecondTry ? std::min(letter * 5, (before.width + last.width - letter) / 2)
                                        : letter * 5;
        if (last.width >= few) return;
        size_t best = 0;
        float moved = 0, bestMoved = 0;
        for (size_t i = before.end; --i > before.begin;) {
            moved += Pieces()[i].advance;
            const float length = last.width + moved, longer = length - (before.width - moved);
            if (longer > (isSecondTry && best == 0 ? letter * 2.5f : 0) ||
                length > std::min(few * 2.5f, width_))
                break;
            const char32_t previous = Pieces()[i - 1].character, c = Pieces()[i].character;
            if (length < few || StayTogether(previous, c)) continue;
            const bool isWord = BeginsWord(previous, c);
            if (best == 0 || isWord) {
                best = i;
                bestMoved = moved;
            }
            if (isWord) break;
        }
        if (best != 0) MoveEnd(before, last, best, bestMoved);
    }

    // If a line ends within a word, moves the beginning of the word to the next line, if there is room.
    void KeepWord(Line& line, Line& next) {
        const float most = std::min(line.width / 2, label_.look_.fontSize * 8);
        float moved = 0;
        for (size_t i = line.end; i > line.begin; --i) {
            if (moved > most || next.width + moved > width_) return;
            if (IsBetweenWords(i)) return MoveEnd(line, next, i, moved);
            moved += Pieces()[i - 1].advance;
        }
    }

    static void MoveEnd(Line& line, Line& next, size_t at, float width) {
        line.end = next.begin = at;
        line.width -= width;
        next.width += width;
    }

    Label& label_;
    const float width_;
    // The first piece (character or sprite) of the current line, and the latest piece before which the line
    // may be broken.
    size_t begin_ = 0, break_ = 0;
    float used_ = 0, usedAtBreak_ = 0;
    // The first line of the current paragraph.
    size_t paragraph_ = 0;
};

// Whether the label, at this font size, still has the look that was stored. This is called in every frame, so
// it compares the text without copying it.
static bool IsLookOf(const Label& label, const auto& look, float size) {
    return look.fontSize == size && look.lineSpacing == label.lineSpacing && look.weight == label.weight &&
           look.wrap == label.wrap && look.markup == label.markup && look.text == label.text;
}

void Label::DropOutdatedLayout() {
    const auto is_current = [this](const auto& shown) {
        return findSprite(shown.first).picture == shown.second;
    };
    if (!std::ranges::all_of(pictures_, is_current)) look_ = measuredLook_ = fittedLook_ = {};
}

void Label::LayOut(float width, float size) {
    if (look_.width == width && IsLookOf(*this, look_, size)) return;
    look_ = {text, size, width, lineSpacing, weight, wrap, markup};
    pieces_.clear();
    pictures_.clear();
    MarkReader(*this, size).Read(text);
    lines_.clear();
    LineBreaker(*this, width).Break();
    textSize_ = {0, 0};
    for (const Line& line : lines_)
        textSize_ = {std::max(textSize_.x, line.width), textSize_.y + line.height};
}

int Label::CharacterCount() {
    LayOut(rect().ActualSize().x, fontSize);
    return int(pieces_.size());
}

int Label::LineCount() {
    LayOut(rect().ActualSize().x, fontSize);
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
    DropOutdatedLayout();
    constexpr float unbounded = 1e5f;
    // Layout groups first ask for the text's width without a limit, and then for its height at the final
    // width. If the text fits into this width without breaks, the first result still holds.
    const bool fits =
        width == measuredLook_.width || (measuredLook_.width >= unbounded && width >= ownSize_.x);
    if (fits && IsLookOf(*this, measuredLook_, fontSize)) return ownSize_;
    LayOut(width, fontSize);
    measuredLook_ = look_;
    return ownSize_ = textSize_;
}

float Label::FittingSize(glm::vec2 area) {
    const glm::vec2 limits(minSize, area.y);
    if (fittedLook_.width == area.x && limits == fittedLimits_ && IsLookOf(*this, fittedLook_, maxSize))
        return fittingSize_;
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
    fittedLook_ = {text, maxSize, area.x, lineSpacing, weight, wrap, markup};
    fittedLimits_ = limits;
    return fittingSize_;
}

void Label::DrawPlate(DrawList& list, glm::vec2 area, float top, float height) {
    const float around = look_.fontSize * 0.4f, gap = area.x - textSize_.x;
    const float left = horizontal == Align::Start || (overflow != Overflow::Show && gap < 0) ? 0
                       : horizontal == Align::Middle                                         ? gap / 2
                                                                                             : gap;
    const float width = overflow == Overflow::Show ? textSize_.x : std::min(textSize_.x, area.x);
    list.AddBox({{left - around, top}, {width + 2 * around, height}},
                {.color = Faded(plate, TintedColor().a), .radius = around});
}

void Label::Draw(DrawList& list, glm::vec2 area) {
    if (text.empty() || (fontSize <= 0 && !autoSize)) return;
    DropOutdatedLayout();
    LayOut(area.x, autoSize ? FittingSize(area) : fontSize);
    Color shown = TintedColor();
    // Rasterise the letters in the size that they have on the screen, so that they are sharp.
    glm::mat3x2 toScreen = rect().ToScreen();
    float scale = std::max(glm::length(toScreen[1]), 0.01f);
    // Leave out the last lines if the text is too high for its area.
    size_t count = lines_.size();
    float height = textSize_.y;
    while (overflow != Overflow::Show && count > 1 && height > area.y + lines_[count - 1].height / 4)
        height -= lines_[--count].height;
    float rest = area.y - height;
    float y = vertical == Align::Start ? 0 : vertical == Align::Middle ? rest / 2 : rest;
    if (plate.a > 0 && visibleCharacters > 0) DrawPlate(list, area, y, height);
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
