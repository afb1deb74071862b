#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Leaves the field for home, once the screen is dark.
class MenuEvent final : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;

private:
    Task<> ToHome();
};

}
