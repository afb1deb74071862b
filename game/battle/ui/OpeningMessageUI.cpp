/*
 * Plays one message at a time, and awaits each step so that a caller can chain messages.
 */
#include "game/battle/ui/OpeningMessageUI.h"

#include "game/ui/KeyGuide.h"

namespace solvane {

void OpeningMessageUI::OnCreate() { KeyGuideController::ShowButtonsIn(*text_label); }

Task<> OpeningMessageUI::Play(std::string in_text) {
    if (in_text.empty()) co_return;
    text_label->text = std::move(in_text);
    co_await ui_player->PlayToEnd("In");
    co_await Delay(time, {}, TimeKind::Scaled);
    // The object may be destroyed during the delay.
    if (!IsDestroyed()) co_await ui_player->PlayToEnd("Out");
}

}
