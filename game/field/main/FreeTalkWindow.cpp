/*
 * Passes texts and animation requests straight on to the window's labels and its animation player,
 * so the template must have set these references before the first call.
 */
#include "game/field/main/FreeTalkWindow.h"

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

void FreeTalkWindow::SetFreeTalkAnimation(bool is_in, Callback<> in_end_action) {
    talk_ui_animation->Play(is_in ? "In" : "Out", std::move(in_end_action));
}

void FreeTalkWindow::SetFreeTalkName(std::string in_text) { talk_name_text->text = std::move(in_text); }

void FreeTalkWindow::SetFreeTalkMessage(std::string in_text) { talk_message_text->text = std::move(in_text); }

}
