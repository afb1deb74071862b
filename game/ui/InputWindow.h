#pragma once

#include "engine/ui/TextInput.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

struct InputWindowInitData {
    // Keys of the table "Menu".
    std::string title, body, warning;
    // As it is now.
    std::string text;
    // In UTF-16 units.
    int limit = 10;
    // It can be decided on as it is.
    bool mayStay = false;
    // Of the title and the body.
    const char* table = "Menu";
    // As names are kept.
    bool isWide = false;
};

// Narrow letters, digits and signs turn into wide ones as they are typed.

void TypeWide(TextInput& field);

// Asks for a new name or another short text.
class InputWindow final : public CommonWindow {
public:
    static constexpr const char* address = "UI/InputWindow";

    Ref<TextInput> _input_field;
    Ref<Label> _warning_label;

    using CommonWindow::Initialize;
    void Initialize(const InputWindowInitData& data);
    // Empty when the player keeps the old one.
    Task<std::string> AskText();

protected:
    void SetupController(ControllerData& data) override;
};

}
