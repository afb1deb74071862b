#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Names an effect over the character that it works on.
class StatusEffectText final : public Behaviour {
public:
    // Set by the template.
    Ref<Label> label;
    Ref<UISimpleAnimationPlayer> ui_animation_player;
    // Shows nothing, and can be used for the next one.
    bool is_wait = true;

    // Plays the animations one after the other; either may be missing. Without the first it stays for a
    // second.
    void TextActive(std::string in_text, Color in_color, const std::string& in_start_state_name,
                    std::string in_end_state_name);

private:
    Task<> Hide(int text);
    void Rest();

    // To tell a text from the next.
    int text_count = 0;
};

}
