#pragma once

#include "game/field/events/EventManager.h"
#include "game/field/main/MainUtility.h"

namespace solvane {

// Shows the rewards of a sub quest in the field's log, as soon as no event pauses the field.
class QuestClearEvent final : public EventBase {
public:
    std::vector<ClientAPI::InsItemData> rewards;

    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override {
        std::erase_if(rewards, [](const auto& item) { return item.itemNum < 1; });
        MainUtility::ItemAcquisition(rewards);
        EventManager::instance()->DestroyEvent(this);
        return MainStateEvent::None;
    }
};

}
