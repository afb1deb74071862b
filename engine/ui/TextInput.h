#pragma once

#include "engine/ui/Controls.h"

namespace engine {

enum class EditKey : uint8_t { Left, Right, Home, End, Backspace, Delete, Enter, SelectAll, NextField };

// A field for one line of text. The input service sends typed keys to the field that has the focus.
class TextInput final : public Control, public PointerClickHandler, public SubmitHandler {
public:
    Ref<Label> label;
    Ref<Label> placeholder;
    // The highlight of selected text, and the caret. Both are siblings of the label.
    Ref<Rect> mark, caret;
    // The largest length of the text in UTF-16 units; 0 if there is no limit.
    int characterLimit = 0;
    // Called for each typed character, with the field's text and the index at which the character will be
    // inserted. Returns the character to insert, or 0 for none.
    std::function<char32_t(const std::string& text, int index, char32_t character)> validate;
    Event<const std::string&> begun;
    Event<const std::string&> changed;
    Event<const std::string&> finished;
    // Raised after `finished` if the player has pressed Enter.
    Event<const std::string&> entered;

    const std::string& Text() const { return text_; }
    void SetText(std::string text, bool notify = true);
    void Type(std::string_view text);
    // Shows the unfinished text of an input method, with its caret. That text isn't part of Text() yet.
    void Compose(std::string_view text, int caret);
    bool IsComposing() const { return !composed_.empty(); }
    void Press(EditKey key);
    static TextInput* Focused();

    void OnPointerClick(const PointerEvent&) override;
    void OnSubmit() override;
    void OnDeselect() override;

protected:
    void OnEnable() override { Show(); }
    void OnFrame() override;
    void OnDisable() override;

private:
    void GoToNext();
    void Finish();
    void Show();
    std::string text_;
    int caret_ = 0;
    bool allSelected_ = false;
    std::u32string composed_;
    int composedCaret_ = 0;
};

}
