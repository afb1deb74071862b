#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

struct ShopEventData : EventData {
    using EventData::EventData;
    int shop_id = 0;
};

// The player is in a shop of the field. Its data is of the kind above.
class ShopEvent final : public TaskEvent {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    void Exit() override;

private:
    Task<MainStateEvent> Run() override;
};

}
