#include "game/field/scene/AddQuestOffTalkEventObject.h"

#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/TalkEvent.h"
#include "game/field/scene/FieldOffer.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/platform/GameDefine.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

void AddQuestOffTalkEventObject::OnCreate() { offer = &object().Add<FieldOffer>(); }

bool AddQuestOffTalkEventObject::IsQuestHere() const {
    const auto place = object().Get<QuestEventObject>();
    return place &&
           Contains(GameDataAccessor::instance()->system->current_quest, place->quest_id,
                    &CurrentQuestParameter::questId) &&
           QuestUtility::GetStep(place->quest_id) == place->quest_step;
}

void AddQuestOffTalkEventObject::OnTriggerStay(Collider& other) {
    if (other.object().tag != GameDefine::PLAYER_TAG || offer->IsOffered() || IsQuestHere()) return;
    const auto talk = EventManager::instance()->CreateEvent<TalkEvent>(EventData("talk"));
    talk->SetScrpitID(event_id);
    talk->SetEventOwnerCharacter(object().Get<FieldObject>());
    FieldOffer::Look look;
    look.icon_addresable_name = "UI/Suggest/TalkIcon";
    look.text_table_name = "FieldSystem";
    look.text_key = "TALK";
    look.offset = {0, 2, 0};
    offer->OfferEvent(std::move(look), talk);
}

void AddQuestOffTalkEventObject::OnTriggerLeave(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG) offer->Withdraw();
}

}
