#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Shows a status effect's name over the character that has the effect.
class StatusEffectText final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Label> label;
    Ref<UISimpleAnimationPlayer> ui_animation_player;
    // Whether the object can be used for another text.
    bool is_wait = true;

    // Shows a text, plays the two animations one after the other, and hides the text. If
    // `in_start_state_name` is empty, plays no animation and hides the text after one second.
    // `in_end_state_name` may be empty.
    void TextActive(std::string in_text, Color in_color, const std::string& in_start_state_name,
                    std::string in_end_state_name);

private:
    Task<> Hide(int text);
    void Rest();

    // Numbers the texts, so that a delayed `Hide` doesn't hide a later text.
    int text_count = 0;
};

}
