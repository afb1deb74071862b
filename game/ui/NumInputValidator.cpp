#include "game/ui/NumInputValidator.h"

namespace solvane {

void NumInputValidator::OnStart() {
    // Still call the previous validator for each character, in case it does more than validate. Its result is
    // ignored.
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
