#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Lets the player use something within reach. While this event exists, the `Take` button triggers it, except
// during battles.
class CheckPointEvent : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    // The event never ends by itself: the object that has created it destroys it.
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
