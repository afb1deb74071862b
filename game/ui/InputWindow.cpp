/*
 * Asks for a short text in a window whose confirm button is enabled only while the text is
 * acceptable. Initialize checks the first text and then each change, and AskText reads the field
 * once the window has been answered.
 */
#include "game/ui/InputWindow.h"

#include "engine/core/Text.h"
#include "game/core/SoundManager.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SystemUtility.h"

namespace solvane {

void UseFullWidthCharacters(TextInput& field) {
    field.validate = [](const std::string&, int, char32_t typed) {
        // The field validates one character at a time, so just the first character of the
        // converted text is returned.
        return Decode(SystemUtility::ConvertToFullWidth(Encode({&typed, 1}))).front();
    };
}

void InputWindow::Initialize(const InputWindowInitData& data) {
    CommonWindowInitData window(data.table, data.title, data.body);
    window._key_guide_type = KeyGuideType::PopupInputField;
    Initialize(window);
    _warning_label->text = SystemUtility::GetMenuName(data.warning);
    // The lambda copies `data`, as it outlives this call. Unless `allowsUnchanged` is set, a field
    // that starts with "Rin" can't be confirmed until it is edited, nor after "Rin" is typed
    // again.
    const auto check = [this, data](const std::string& typed) {
        _button2->interactable = !IsBlank(typed) && (data.allowsUnchanged || typed != data.text);
    };
    _input_field->characterLimit = data.limit;
    if (data.usesFullWidthCharacters) UseFullWidthCharacters(*_input_field);
    _input_field->SetText(data.text);
    // The handler is added only below, so the first text has to be checked here.
    check(data.text);
    _input_field->changed.Add({this, check});
    _input_field->begun.Add([](const std::string&) {
        SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    });
}

Task<std::string> InputWindow::AskText() {
    co_return co_await Ask() == Choice::Ok ? _input_field->Text() : "";
}

void InputWindow::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West, {_input_field.Get(), &TextInput::OnSubmit});
    data.AddInputField(_input_field);
}

}
