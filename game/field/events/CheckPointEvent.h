#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Something in reach that the player can use: while it is offered, the button for taking things does so. Not
// during a fight.
class CheckPointEvent : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    // Whoever offers it withdraws it.
    MainStateEvent Proc() override { return MainStateEvent::None; }
    bool Reaction(ButtonActionMapping in_button_action_id) override;
    void Exit() override;
    void SetReaction(Callback<> in_reaction) { reaction = std::move(in_reaction); }

protected:
    virtual void Use() { reaction(); }

private:
    Callback<> reaction;
};

}
