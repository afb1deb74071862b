#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/events/FieldStory.h"

namespace solvane {

// A story that begins when its quest has come to its step, and may lead to another field. It leaves the quest
// as it is.
class QuestEvent final : public EventBase {
public:
    EventType GetEventType() const override { return played ? EventType::Event : EventType::Playable; }
    void SetScrpitID(int id) { script_id = id; }
    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> Play();

    int script_id = 0;
    Own<FieldStory> story = Make<FieldStory>();
    Task<> played;
};

}
