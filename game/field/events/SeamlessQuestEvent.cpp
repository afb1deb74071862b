/*
 * Lets the speaker of a quest step say its message once, through a separate
 * SeamlessFieldMessageEvent, and finishes the step when that event is gone. Call `SetFieldObject`
 * before the step starts.
 */
#include "game/field/events/SeamlessQuestEvent.h"

#include "game/field/events/EventManager.h"
#include "game/field/events/SeamlessFieldMessageEvent.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/field/scene/SeamlessFieldMessageEventObject.h"

namespace solvane {

void SeamlessQuestEvent::SetFieldObject(const Ref<FieldObject>& in_object) {
    _missionMessage = in_object.As<SeamlessMissionMessageEventObject>();
}

Task<> SeamlessQuestEvent::StartEvent() {
    if (_missionMessage) co_await _missionMessage->SetMessage("SeamlessMissionIcon");
}

bool SeamlessQuestEvent::UpdateEvent() {
    if (_missionMessage && !std::exchange(has_spoken, true)) {
        message =
            EventManager::instance()->CreateEvent<SeamlessFieldMessageEvent>(EventData("seamless message"));
        message->SetSeamlessData(_missionMessage->seamlessFieldMessageGroupId(),
                                 _missionMessage->_cameraController,
                                 _missionMessage->GetSeamlessFieldMessage(), {});
    }
    // Without a speaker the step is over at the first call. Otherwise `message` keeps it running
    // until the message event is destroyed.
    return !message;
}

}
