#include "game/battle/ui/OpeningMessageEvent.h"

#include "game/field/events/EventManager.h"

namespace solvane {

Task<> OpeningMessageEvent::Start(Messages in_messages, Callback<> in_end_action) {
    end_action = std::move(in_end_action);
    is_end = true;
    co_return;
}

MainStateEvent OpeningMessageEvent::Proc() {
    if (is_end) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

void OpeningMessageEvent::Exit() {
    EventBase::Exit();
    std::exchange(end_action, nullptr)();
}

}
