#pragma once

#include "engine/ui/TextInput.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

struct InputWindowInitData {
    // Text keys: `title` and `body` are in `table`, `warning` is in "Menu".
    std::string title, body, warning;
    // The text that the field contains at first.
    std::string text;
    // The maximum length in UTF-16 units.
    int limit = 10;
    // Whether the player can confirm the text without changing it.
    bool mayStay = false;
    const char* table = "Menu";
    // Converts what is typed to full-width characters, as names are stored with these.
    bool isWide = false;
};

// Lets a text field convert letters, digits and signs to full-width ones while they are typed.
void TypeWide(TextInput& field);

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
