#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Lets the player skip the finish camera, which shows the death of a boss or of the last enemy.
class FinishCameraCancelEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override;
};

}
