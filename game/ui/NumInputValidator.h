#pragma once

#include "engine/ui/TextInput.h"

namespace solvane {

// Lets the player type only digits into a text field. Full-width digits, as Japanese keyboards type them, are
// converted to plain ones.
class NumInputValidator final : public Behaviour {
public:
    static constexpr char32_t ConvertionConstant = 0xFEE0;

    Ref<TextInput> _inputField;

    // Returns the digit, or 0 to refuse the character.
    static char32_t OnValidateInput(const std::string& text, int index, char32_t character);

protected:
    void OnStart() override;
};

}
