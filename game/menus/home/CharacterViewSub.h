#pragma once

#include "game/menus/home/CharacterViewBase.h"

namespace solvane {

class CustomButton;

// One of the characters beside the talking character. Plays a motion now and then, and when tapped.
class CharacterViewSub final : public CharacterViewBase {
public:
    // A button over the character, which receives taps on the character.
    Ref<CustomButton> _button;

    void Initialize(GetCharacterFacialData in_get_character_facial_data,
                    float in_blend_out_normalized_time) override;
    void Continue();
    void Stop();

private:
    void OnButtonClick();
};

}
