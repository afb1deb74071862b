#pragma once

#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

class FieldObject;
class SeamlessFieldMessageEvent;
class SeamlessMissionMessageEventObject;

// A quest step in which a character in the field says something. Unlike after most quest steps, the quest can
// continue without loading the field again.
class SeamlessQuestEvent final : public QuestBaseEvent, public ISeamlessQuestEventObject {
public:
    // Sets the speaker. Objects other than a SeamlessMissionMessageEventObject say nothing.
    void SetFieldObject(const Ref<FieldObject>& in_object);
    // The message is a separate event, and can't run while an older event pauses the field. So this event
    // doesn't pause the field (`Playable`) while the message is shown.
    EventType GetEventType() const override {
        return message ? EventType::Playable : QuestBaseEvent::GetEventType();
    }

protected:
    Task<> StartEvent() override;
    bool UpdateEvent() override;
    Task<> EndEvent() override { co_return; }

private:
    Ref<SeamlessMissionMessageEventObject> _missionMessage;
    Ref<SeamlessFieldMessageEvent> message;
    bool has_spoken = false;
};

}
