#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

struct ShopEventData : EventData {
    using EventData::EventData;
    int shop_id = 0;
};

// Opens a shop in the field, and ends when the player leaves the shop. The event's data must be a
// ShopEventData.
class ShopEvent final : public TaskEvent {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    void Exit() override;

private:
    Task<MainStateEvent> Run() override;
};

}
