#pragma once

#include "game/menus/home/CharacterViewBase.h"

namespace solvane {

class CustomButton;

// Stands beside the one who talks, and answers with what he does when he is tapped.
class CharacterViewSub final : public CharacterViewBase {
public:
    // Lies over him.
    Ref<CustomButton> _button;

    void Initialize(GetCharacterFacialData in_get_character_facial_data,
                    float in_blend_out_normalized_time) override;
    void Continue();
    void Stop();

private:
    void OnButtonClick();
};

}
