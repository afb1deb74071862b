#include "game/ui/InputWindow.h"

#include "engine/core/Text.h"
#include "game/input/ControllerData.h"

namespace solvane {

void InputWindow::OnCreate() {
    if (_input_field)
        _input_field->finished.Add({this, [this](const std::string&) { OnEndEditTextEvent(); }});
    SetAnswer(_button_1, Choice::Ok);
    SetAnswer(_button_2, Choice::Cancel);
    SetAnswer(_back_ground_button, Choice::Cancel);
}

void InputWindow::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::PopupInputField, "InputWindow");
    _controllerData->SetUICommonButton(Type::Decide, _button_1);
    _controllerData->SetUICommonButton(Type::Cancel, _button_2);
    if (_input_field) {
        _controllerData->SetUICommonAction(Type::West, {_input_field.Get(), &TextInput::OnSubmit});
        _controllerData->AddInputField(_input_field);
    }
    _controllerData->SetFinished();
}

void InputWindow::Open() {
    if (_input_field) _input_field->SetText("");
    _button_1->interactable = IsButtonEnable();
    PopupTransition::Open();
}

bool InputWindow::IsButtonEnable() const {
    std::string text = GetInputText();
    return !IsBlank(text) && text != _origin_text;
}

void InputWindow::OnEndEditTextEvent() {
    LimitInputText();
    _button_1->interactable = IsButtonEnable();
}

void InputWindow::LimitInputText() {
    if (GetInputStringNum() > _limit_string_num)
        _input_field->SetText(Cut(GetInputText(), _limit_string_num));
}

int InputWindow::GetInputStringNum() const { return Length(GetInputText()); }

}
