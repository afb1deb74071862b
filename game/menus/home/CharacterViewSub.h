#pragma once

#include "game/menus/home/CharacterViewBase.h"

namespace solvane {

class CustomButton;

// A character beside the one who talks. It answers a tap with its idle motion.
class CharacterViewSub final : public CharacterViewBase {
public:
    // Lies over the character.
    Ref<CustomButton> _button;

    void Initialize(GetCharacterFacialData in_get_character_facial_data,
                    float in_blend_out_normalized_time) override;
    void Continue();
    void Stop();

private:
    void OnButtonClick();
};

}
