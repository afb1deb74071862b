#pragma once

#include "game/field/events/EventManager.h"
#include "game/field/main/MainUtility.h"

namespace solvane {

// Writes into the field's log what a sub quest has brought, once the field goes on.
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
