#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/events/FieldStory.h"

namespace solvane {

// Plays a story when the quest has come to the event's step, and may then take the player to another field.
// Doesn't advance the quest.
class QuestEvent final : public EventBase {
public:
    EventType GetEventType() const override { return play_task ? EventType::Event : EventType::Playable; }
    void SetScrpitID(int id) { script_id = id; }
    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> Play();

    int script_id = 0;
    Own<FieldStory> story = Make<FieldStory>();
    Task<> play_task;
};

}
