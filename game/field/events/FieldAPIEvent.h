#pragma once

#include "game/field/events/EventBase.h"
#include "game/net/api/ClientAPIBase.h"

namespace solvane {

// Sends a request to the server without pausing the game. The event ends when the reply has come, or when the
// request has failed.
class FieldAPIEvent : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override;

protected:
    // Sends the event's only request. False if it has failed.
    Task<bool> Request(ClientAPI::EndpointPtr in_api);

private:
    Task<bool> request_task;
};

}
