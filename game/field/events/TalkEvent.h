#pragma once

#include "game/field/events/CheckPointEvent.h"
#include "game/field/events/FieldStory.h"

namespace solvane {

// Offers the player a talk, which can be repeated. The object that has created the event destroys it when the
// player walks away.
class TalkEvent final : public CheckPointEvent {
public:
    // During the talk, `Event` pauses the field, so that no enemy attacks the player.
    EventType GetEventType() const override { return IsTalking() ? EventType::Event : EventType::Playable; }
    void SetScrpitID(int id) { script_id = id; }
    // The character who talks, and turns to the player.
    void SetEventOwnerCharacter(Ref<FieldObject> in_owner) { ownerCharacter = std::move(in_owner); }
    void Exit() override;

protected:
    void Use() override;

private:
    bool IsTalking() const { return talk_task && !talk_task.IsDone(); }

    int script_id = 0;
    Ref<FieldObject> ownerCharacter;
    Own<FieldStory> story = Make<FieldStory>();
    Task<> talk_task;
};

}
