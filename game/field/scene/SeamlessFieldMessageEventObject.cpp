/*
 * Both kinds of characters take their ids from a master row in SeamlessMaster, which
 * InitializeObject calls before it enables the trigger volume, so OnEnter finds them set. The
 * first kind offers a talk, and Reaction passes the chosen group to a SeamlessFieldMessageEvent.
 * The second kind only fills its balloon here.
 */
#include "game/field/scene/SeamlessFieldMessageEventObject.h"

#include "game/data/master/FieldRows.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/SeamlessFieldMessageEvent.h"
#include "game/field/scene/FieldMessage.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessage.h"

namespace solvane {

void SeamlessFieldMessageEventObject::SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) {
    _messageType = MessageType(in_master.message_type);
    _groupList = {in_master.seamless_field_message_group1_id, in_master.seamless_field_message_group2_id,
                  in_master.seamless_field_message_group3_id};
    // A 0 stands for no talk. Removing zeros closes the gaps: 5, 0, 7 becomes {5, 7}, which counts
    // as two talks.
    std::erase(_groupList, 0);
}

Task<> SeamlessFieldMessageEventObject::OnEnter() {
    if (co_await CreateMessage("SeamlessNPCIcon"))
        OfferTalk({this, &SeamlessFieldMessageEventObject::Reaction}, "check point");
}

void SeamlessFieldMessageEventObject::Reaction() {
    // GetGroupId also counts the talk, so call it once per talk. It returns 0 if the list is empty
    // or the type is unknown.
    const int group = GetGroupId();
    if (group == 0) return;
    EventManager::instance()
        ->CreateEvent<SeamlessFieldMessageEvent>(EventData("seamless message"))
        ->SetSeamlessData(group, _cameraController, GetSeamlessFieldMessage(), BeginTalk());
}

// Messages in quests (SeamlessMissionMessageEventObject)

void SeamlessMissionMessageEventObject::SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) {
    _fieldMessageId = in_master.field_message_id;
    _seamlessFieldMessageGroupId = in_master.seamless_field_message_group1_id;
}

Task<> SeamlessMissionMessageEventObject::OnEnter() {
    co_await SetMessage(_fieldMessageId > 0 ? "UI/Suggest/FieldMessageIcon" : "SeamlessMissionIcon");
}

Task<bool> SeamlessMissionMessageEventObject::SetMessage(std::string in_addressable_name) {
    icon_data.Clear();
    if (!co_await CreateMessage(in_addressable_name)) co_return false;
    if (const auto message = icon_data.Get()->created_object->Get<FieldMessage>())
        message->SetMessage(_fieldMessageId);
    // The icon's animation plays only when there is no text id to show.
    if (const auto balloon = GetSeamlessFieldMessage(); balloon && _fieldMessageId < 1)
        balloon->Play("IconRoop");
    co_return true;
}

}
