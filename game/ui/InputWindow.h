#pragma once

#include "engine/ui/TextInput.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// Asks for a short text. OK needs one that differs from the text there was.
class InputWindow final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    Ref<TextInput> _input_field;
    Ref<CustomButton> _button_1, _button_2, _back_ground_button;
    // In UTF-16 units.
    int _limit_string_num = 10;

    void Open() override;
    std::string GetInputText() const { return _input_field ? _input_field->Text() : ""; }
    int GetInputStringNum() const;
    void SetOriginText(std::string text) { _origin_text = std::move(text); }

protected:
    void OnCreate() override;
    void OnController() override;

private:
    void OnEndEditTextEvent();
    void LimitInputText();
    bool IsButtonEnable() const;

    std::string _origin_text;
};

}
