#pragma once

#include "engine/ui/Controls.h"

namespace engine {

enum class EditKey : uint8_t { Left, Right, Home, End, Backspace, Delete, Enter, SelectAll, NextField };

// One line of text that the player types. The input service sends the keys to whichever field has the focus.
class TextInput final : public Control, public PointerClickHandler, public SubmitHandler {
public:
    Ref<Label> label;
    Ref<Label> placeholder;
    // Beside the label: what stands out in its text, and where the next character goes.
    Ref<Rect> mark, caret;
    // In UTF-16 units; 0 for any length.
    int characterLimit = 0;
    // Gets the text, the place and the character; gives the one to add, or 0 for none.
    std::function<char32_t(const std::string& text, int index, char32_t character)> validate;
    Event<const std::string&> begun;
    Event<const std::string&> changed;
    Event<const std::string&> finished;
    // Finished with Enter.
    Event<const std::string&> entered;

    const std::string& Text() const { return text_; }
    void SetText(std::string text, bool notify = true);
    void Type(std::string_view text);
    // What an input method makes of the keys so far, with its own caret: shown, but not yet part of the text.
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
