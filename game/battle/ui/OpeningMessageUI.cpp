#include "game/battle/ui/OpeningMessageUI.h"

namespace solvane {

Task<> OpeningMessageUI::Play(std::string in_text) {
    if (in_text.empty()) co_return;
    text_label->text = std::move(in_text);
    co_await ui_player->PlayToEnd("In");
    co_await Delay(time, {}, TimeKind::Scaled);
    if (!IsDestroyed()) co_await ui_player->PlayToEnd("Out");
}

}
