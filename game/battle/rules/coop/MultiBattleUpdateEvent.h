#pragma once

#include "game/field/events/EventBase.h"

namespace solvane::Battle {

// Watches over the room as long as players fight together: when it breaks up, they hear so and go back.
class MultiBattleUpdateEvent final : public EventBase {
public:
    EventType GetEventType() const override { return popup ? EventType::Event : EventType::Playable; }
    MainStateEvent Proc() override;

private:
    void TellPlayer();

    // The player has been told.
    bool popup = false;
    // Whoever looks at what the battle brought needs the room no more.
    bool is_fighting = true;
};

}
