#pragma once

#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/QuestBaseEvent.h"

namespace solvane {

class FieldObject;
class SeamlessFieldMessageEvent;
class SeamlessMissionMessageEventObject;

// A step of a quest in which somebody says something in the middle of the field, which then goes on as it is.
class SeamlessQuestEvent final : public QuestBaseEvent, public ISeamlessQuestEventObject {
public:
    // Who speaks; nobody else than one of a mission says anything.
    void SetFieldObject(const Ref<FieldObject>& in_object);
    // The message stops the world in its place.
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
