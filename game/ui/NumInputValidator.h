#pragma once

#include "engine/ui/TextInput.h"

namespace solvane {

// Lets only digits into a text field; full-width ones, as Japanese keyboards type them, become plain.
class NumInputValidator final : public Behaviour {
public:
    static constexpr char32_t ConvertionConstant = 0xFEE0;

    Ref<TextInput> _inputField;

    // 0 refuses the character.
    static char32_t OnValidateInput(const std::string& text, int index, char32_t character);

protected:
    void OnStart() override;
};

}
