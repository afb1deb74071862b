#include "game/adventure/engine/AdventureMessageText.h"

#include "engine/core/Text.h"

namespace solvane {

// Text stands 0.6 em lower than usual, which leaves room for readings, the small kana above a word. Texts
// without readings are lowered too, so that all texts begin at the same height.
static constexpr const char* lowered = "<voffset=-0.6em>";
static constexpr const char* after_reading = "</size><voffset=-0.6em></cspace>";

AdventureMessageText::AdventureMessageText(std::string_view text, bool in_of_story)
    : is_of_story(in_of_story) {
    while (!text.empty()) {
        if (text.front() != '<') {
            const size_t end = std::min(text.find('<'), text.size());
            AddPlain(text.substr(0, end));
            text.remove_prefix(end);
            continue;
        }
        size_t end = text.find('>');
        const size_t base = end + 1;
        const bool is_reading = text.starts_with("<rubi");
        // `<rubi=reading>word</rubi>` is processed as a whole, so `end` is the end of the closing tag. All
        // other tags end at their first `>`.
        if (is_reading && end != text.npos) end = text.find('>', base);
        // Drop the rest of the text if a tag has no `>`.
        if (end == text.npos) return;
        if (is_reading) {
            const std::string_view opening = text.substr(0, base - 1);
            const size_t equals = opening.find('=');
            AddReading(equals == text.npos ? "" : opening.substr(equals + 1),
                       text.substr(base, std::min(text.find('<', base), end) - base));
        } else {
            AddMark(std::string(text.substr(0, end + 1)));
        }
        text.remove_prefix(end + 1);
    }
}

void AdventureMessageText::AddPlain(std::string_view text) {
    for (char32_t character : Decode(text))
        Append(steps.emplace_back().text, character);
}

void AdventureMessageText::AddMark(std::string mark) {
    const bool is_code = mark == "<WindowOn>" || mark == "<WindowOff>" || mark == "<WindowHide>" ||
                         mark == "<SoundOut>" || mark == "<MessageClear>" ||
                         mark.find("SELECT") != std::string::npos;
    if (is_code)
        steps.push_back({"", is_of_story && mark == "<MessageClear>"});
    else
        steps.push_back({mark});
    if (is_code) codes.insert(std::move(mark));
}

void AdventureMessageText::AddReading(std::string_view reading, std::string_view base) {
    AddPlain(base);
    has_reading = true;
    // Centre the furigana (small kana that tell how a word is read) above the word. `above` is the number of
    // furigana, and `below` the number of characters in the word. The terms with 0.1 allow for the narrower
    // spacing of the furigana (cspace).
    const float above = float(Length(reading)), below = float(Length(base));
    // The (negative) space from the end of the word back to the beginning of the furigana, in units of the
    // furigana's font size.
    const float lead = 0.1f * (above / 2) + (-2 * (below / 2) - above / 2);
    // The space from the end of the furigana to the end of the word, in units of the word's font size.
    const float trail = -((above / 2) / 2 - (below / 2 + 0.1f * above * 0.25f));
    steps.push_back({fmt::format("<size=50%><voffset=0.6em><space={:.7g}em><cspace=-0.1em>{}{}"
                                 "<space={:.7g}em>",
                                 lead, reading, after_reading, trail)});
}

std::string AdventureMessageText::Typed(int count) const {
    std::string text;
    for (int i = 0; i < std::min(count, Steps()); ++i) {
        const Step& step = steps[size_t(i)];
        if (step.clears) text.clear();
        text += step.text;
    }
    return has_reading ? after_reading + text : lowered + text + "<voffset=0.6em>";
}

std::string AdventureMessageText::ToRead() const {
    std::string text = has_reading ? after_reading : "";
    for (const Step& step : steps)
        text += step.text;
    return text;
}

}
