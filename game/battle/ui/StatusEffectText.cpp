/*
 * Shows a text until its animations or a delay end, then deactivates the object and marks it as
 * free again.
 */
#include "game/battle/ui/StatusEffectText.h"

namespace solvane {

void StatusEffectText::TextActive(std::string in_text, Color in_color, const std::string& in_start_state_name,
                                  std::string in_end_state_name) {
    object().SetActive(true);
    label->text = std::move(in_text);
    label->color = in_color;
    // Without an animation the object counts as free at once, so a new text may replace this one
    // early.
    is_wait = in_start_state_name.empty();
    ++text_count;
    if (is_wait) return Hide(text_count).Forget();
    ui_animation_player->Play(in_start_state_name,
                              {this, [this, in_end_state_name] {
                                   if (in_end_state_name.empty())
                                       Rest();
                                   else
                                       ui_animation_player->Play(in_end_state_name,
                                                                 {this, &StatusEffectText::Rest});
                               }});
}

Task<> StatusEffectText::Hide(int text) {
    co_await Delay(1);
    // If text 2 comes half a second after text 1, Hide(1) finds the count at 2 and leaves the
    // object alone.
    if (text == text_count) Rest();
}

void StatusEffectText::Rest() {
    is_wait = true;
    object().SetActive(false);
}

}
