#pragma once

#include "game/field/events/EventBase.h"
#include "game/net/api/ClientAPIBase.h"

namespace solvane {

// A request to the server beside the play. The event lasts until that is answered, or given up.
class FieldAPIEvent : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override;

protected:
    // Once an event; false when there is no reply to go on with.
    Task<bool> Request(ClientAPI::EndpointRef in_api);

private:
    Task<bool> asked;
};

}
