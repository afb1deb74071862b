#include "game/battle/ui/StatusEffectText.h"

namespace solvane {

void StatusEffectText::TextActive(std::string in_text, Color in_color, const std::string& in_start_state_name,
                                  std::string in_end_state_name) {
    label->text = std::move(in_text);
    label->color = in_color;
    is_wait = in_start_state_name.empty();
    ++text_count;
    if (is_wait) return Hide(text_count).Forget();
    ui_animation_player->Play(in_start_state_name,
                              {this, [this, in_end_state_name] {
                                   if (in_end_state_name.empty())
                                       is_wait = true;
                                   else
                                       ui_animation_player->Play(in_end_state_name,
                                                                 {this, [this] { is_wait = true; }});
                               }});
}

Task<> StatusEffectText::Hide(int text) {
    co_await Delay(1);
    if (text == text_count) label->color = Color(0);
}

}
