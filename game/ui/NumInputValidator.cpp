#include "game/ui/NumInputValidator.h"

namespace solvane {

void NumInputValidator::OnStart() {
    // Each character goes through the previous validator as well, but only this validator's result counts.
    _inputField->validate = [before = _inputField->validate](const std::string& text, int index, char32_t c) {
        if (before) before(text, index, c);
        return OnValidateInput(text, index, c);
    };
}

char32_t NumInputValidator::OnValidateInput(const std::string&, int, char32_t character) {
    if (character >= U'０' && character <= U'９') character -= ConvertionConstant;
    return character >= U'0' && character <= U'9' ? character : 0;
}

}
