#pragma once

#include "engine/ui/TextInput.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct InputWindowInitData : WindowInitDataBase {
    std::string button_1_text_key, button_2_text_key;
    // Gets 1 for OK; 0 for the other button and for a tap outside.
    Callback<int> add_button_event;
};

// Asks for a short text. OK needs one that differs from the text there was.
class InputWindow final : public WindowBase<InputWindowInitData> {
public:
    Ref<TextInput> _input_field;
    Ref<CustomButton> _button_1, _button_2, _back_ground_button;
    // In UTF-16 units.
    int _limit_string_num = 10;

    void Initialize(const InputWindowInitData& data) override;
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
    Callback<int> _button_event;
};

}
