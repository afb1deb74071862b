#pragma once

#include "engine/ui/TextInput.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

struct InputWindowInitData {
    // `title` and `body` are keys of the text table `table`. `warning` is a key of the text table "Menu".
    std::string title, body, warning;
    // The text that the field contains at first.
    std::string text;
    // The maximum length in UTF-16 units.
    int limit = 10;
    // Whether the player can confirm the text without changing it.
    bool allowsUnchanged = false;
    const char* table = "Menu";
    // Whether typed text is converted to full-width characters, in which names are stored.
    bool usesFullWidthCharacters = false;
};

// Lets a text field convert letters, digits and signs to full-width ones while they are typed.
void UseFullWidthCharacters(TextInput& field);

// Asks for a new name or another short text.
class InputWindow final : public CommonWindow {
public:
    static constexpr const char* address = "UI/InputWindow";

    Ref<TextInput> _input_field;
    Ref<Label> _warning_label;

    using CommonWindow::Initialize;
    void Initialize(const InputWindowInitData& data);
    // Returns the typed text, or an empty one if the player cancels.
    Task<std::string> AskText();

protected:
    void SetupController(ControllerData& data) override;
};

}
