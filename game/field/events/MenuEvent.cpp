#include "game/field/events/MenuEvent.h"

#include "game/core/UIManager.h"

namespace solvane {

void MenuEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    EventBase::Init(std::move(in_event_data));
    ToHome().Forget();
}

Task<> MenuEvent::ToHome() {
    co_await UIManager::instance()->Cover();
    fin_event = fin_main_quest = delete_event_flag = true;
}

}
