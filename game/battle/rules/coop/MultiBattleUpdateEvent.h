#pragma once

#include "game/field/events/EventBase.h"

namespace solvane::Battle {

// Watches the session during a co-op battle. If the session is lost, an error window leads the player out of
// the battle.
class MultiBattleUpdateEvent final : public EventBase {
public:
    EventType GetEventType() const override { return popup ? EventType::Event : EventType::Playable; }
    MainStateEvent Proc() override;

private:
    void TellPlayer();

    // Whether the error window has been opened.
    bool popup = false;
    // Whether the battle still goes on. If the session is lost after the battle, no error window is needed.
    bool is_fighting = true;
};

}
