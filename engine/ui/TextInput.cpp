/*
 * Edits one line of text. Typed characters, editing keys and the unfinished text of an input
 * method change the field's state, and Show then lays out the label, caret and highlight. Only the
 * field in focusedInput is being edited: OnSubmit begins this and Finish ends it. caret_ counts
 * decoded characters, not bytes. SetText moves it to the end, so Type and Press set it again
 * afterwards.
 */
#include "engine/ui/TextInput.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

RunLocal<Ref<TextInput>> focusedInput;

// Whether the player can use a field. Fields covered by a window don't count.
bool IsInReach(const Ref<TextInput>& field) {
    Rect& rect = field->object().GetRequired<Rect>();
    // Only the centre of the field is tested, and the first hit there must belong to the field.
    auto hits = HitsAt(rect.ToScreen() * glm::vec3(rect.ActualSize() / 2.0f, 1));
    return field->IsUsable() && !hits.empty() && hits.front()->object().GetInParents<TextInput>() == field;
}

}

TextInput* TextInput::Focused() { return focusedInput->Get(); }

void TextInput::SetText(std::string text, bool notify) {
    if (characterLimit > 0) text = Cut(text, characterLimit);
    caret_ = int(Decode(text).size());
    allSelected_ = false;
    bool different = text != text_;
    text_ = std::move(text);
    Show();
    // Handlers run before Type or Press sets the caret again, and they may shorten the text. So
    // caret_ can lie beyond the end and is clamped before it is used as an index.
    if (different && notify) changed.Raise(text_);
}

void TextInput::Type(std::string_view typed) {
    composed_.clear();
    std::u32string all = allSelected_ ? std::u32string() : Decode(text_);
    int begin = std::clamp(caret_, 0, int(all.size())), caret = begin;
    for (char32_t c : Decode(typed)) {
        if (c < ' ') continue;
        if (validate) c = validate(Encode(all), caret, c);
        // A character above 0xffff takes two UTF-16 units. With a limit of 10 and a length of 9 it
        // is skipped, but a plain letter after it still fits.
        if (c == 0 || (characterLimit > 0 && Length(Encode(all)) + (c > 0xffff ? 2 : 1) > characterLimit))
            continue;
        all.insert(all.begin() + caret++, c);
    }
    // If no typed character was accepted, keep the selected text.
    if (caret == begin) return Show();
    SetText(Encode(all));
    caret_ = caret;
    Show();
}

void TextInput::Compose(std::string_view text, int caret) {
    // The first composed text replaces the selection at once. An empty text leaves the selection
    // alone.
    if (allSelected_ && !text.empty()) SetText("");
    composed_ = Decode(text);
    composedCaret_ = std::clamp(caret, 0, int(composed_.size()));
    Show();
}

void TextInput::Press(EditKey key) {
    // While an input method composes text, it handles these keys itself.
    if (!composed_.empty()) return;
    std::u32string all = Decode(text_);
    int end = int(all.size()), caret = std::clamp(caret_, 0, end);
    bool selected = std::exchange(allSelected_, key == EditKey::SelectAll && end > 0);
    switch (key) {
    case EditKey::Left:
        caret = selected ? 0 : std::max(caret - 1, 0);
        break;
    case EditKey::Right:
        caret = std::min(caret + 1, end);
        break;
    case EditKey::Home:
        caret = 0;
        break;
    case EditKey::End:
    case EditKey::SelectAll:
        caret = end;
        break;
    case EditKey::Backspace:
    case EditKey::Delete: {
        if (selected) return SetText("");
        // In "abc" with the caret at 2, Delete removes the c at index 2, and Backspace the b at
        // index 1.
        int at = key == EditKey::Delete ? caret : caret - 1;
        if (at < 0 || at >= end) break;
        SetText(Encode(all.erase(size_t(at), 1)));
        caret = at;
        break;
    }
    case EditKey::Enter:
        Selection::Select(nullptr);
        return entered.Raise(text_);
    case EditKey::NextField:
        return GoToNext();
    }
    caret_ = caret;
    Show();
}

void TextInput::GoToNext() {
    auto fields = FindAll<TextInput>();
    // Moves the fields after this one to the front and this one to the end: for B, the order A B C
    // D becomes C D A B. The search thus wraps around, and tries this field last.
    std::ranges::rotate(fields, std::next(std::ranges::find(fields, this)));
    auto next = std::ranges::find_if(fields, &IsInReach);
    if (next != fields.end()) (*next)->OnSubmit();
}

void TextInput::OnPointerClick(const PointerEvent&) { OnSubmit(); }

void TextInput::OnSubmit() {
    if (!IsUsable()) return;
    // This must come before focusedInput changes. Finish ignores a field without the focus, so a
    // field that is deselected here would otherwise never raise `finished`.
    Selection::Select(&object());
    bool begins = Focused() != this;
    *focusedInput = this;
    // When editing begins, select the whole text, because most players then replace the text.
    Press(begins ? EditKey::SelectAll : EditKey::End);
    if (begins) begun.Raise(text_);
}

void TextInput::OnDeselect() {
    Control::OnDeselect();
    Finish();
}

void TextInput::OnDisable() {
    Control::OnDisable();
    Finish();
}

void TextInput::Finish() {
    if (Focused() != this) return;
    // The player already sees the unfinished text of an input method in the field, so keep that text.
    if (!composed_.empty()) Type(Encode(composed_));
    *focusedInput = nullptr;
    allSelected_ = false;
    Show();
    finished.Raise(text_);
}

void TextInput::OnFrame() {
    Control::OnFrame();
    if (caret) caret->object().SetActive(Focused() == this && std::fmod(Time::UnscaledNow(), 1.0) < 0.6);
}

void TextInput::Show() {
    bool focused = Focused() == this;
    if (placeholder) placeholder->object().SetActive(text_.empty() && composed_.empty());
    if (!label) return;
    std::u32string shown = Decode(text_);
    size_t from = std::min(size_t(caret_), shown.size()), to = from + composed_.size();
    size_t at = composed_.empty() ? from : from + size_t(composedCaret_);
    shown.insert(from, composed_);
    if (allSelected_) from = 0;

    label->markup = false;
    size_t hidden = 0;
    // Measuring also changes the label: it then holds only the characters from `hidden` up to
    // `end`. An `end` before `hidden` gives an empty text.
    auto widthTo = [&](size_t end) {
        label->text = Encode(shown.substr(hidden, std::max(end, hidden) - hidden));
        return label->TextSize().x;
    };
    // Hide characters at the beginning of the text until the caret fits into the field.
    float room = label->rect().ActualSize().x - caret->size.x;
    // If there is room for 100 units and each character takes 10, a caret after 12 characters
    // hides 2 and stands at 100. Without the focus, nothing is hidden.
    while (focused && hidden < at && widthTo(at) > room)
        ++hidden;
    caret->position.x = widthTo(at);
    mark->position.x = widthTo(from);
    mark->size.x = std::min(widthTo(to), room) - mark->position.x;
    // Text that an input method is still composing is underlined, and not marked as selected.
    mark->size.y = composed_.empty() ? caret->size.y : 4;
    mark->position.y = composed_.empty() ? 0 : -caret->size.y / 2;
    mark->object().SetActive(focused && to > from);
    // The measurements above left a shortened text in the label, so set all of the text from
    // `hidden` on.
    widthTo(shown.size());
}

}
