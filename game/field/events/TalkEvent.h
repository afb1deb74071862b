#pragma once

#include "game/field/events/CheckPointEvent.h"
#include "game/field/events/FieldStory.h"

namespace solvane {

// A talk in reach of the player, as often as he wants it. Whoever offers it destroys it when he has gone.
class TalkEvent final : public CheckPointEvent {
public:
    // Nobody attacks who is listening.
    EventType GetEventType() const override { return IsTalking() ? EventType::Event : EventType::Playable; }
    void SetScrpitID(int id) { script_id = id; }
    // Who talks, and turns to the player.
    void SetEventOwnerCharacter(Ref<FieldObject> in_owner) { ownerCharacter = std::move(in_owner); }
    void Exit() override;

protected:
    void Use() override;

private:
    bool IsTalking() const { return talk && !talk.IsDone(); }

    int script_id = 0;
    Ref<FieldObject> ownerCharacter;
    Own<FieldStory> story = Make<FieldStory>();
    Task<> talk;
};

}
