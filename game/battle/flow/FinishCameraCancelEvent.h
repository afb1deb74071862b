#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Lets the player skip the finish camera with any key or button.
class FinishCameraCancelEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override;
};

}
