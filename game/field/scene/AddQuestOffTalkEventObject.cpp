/*
 * Offers a story talk through an InteractionPrompt while the player is in the trigger, unless the
 * object's own quest step is current.
 */
#include "game/field/scene/AddQuestOffTalkEventObject.h"

#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/platform/GameDefine.h"
#include "game/quest/QuestUtility.h"
#include "game/world/FieldObject.h"

namespace solvane {

void AddQuestOffTalkEventObject::OnCreate() { prompt = &object().Add<InteractionPrompt>(); }

bool AddQuestOffTalkEventObject::IsQuestHere() const {
    const auto place = object().Get<QuestEventObject>();
    // The step counts only if the quest is also among the quests in progress.
    return place &&
           Contains(GameDataAccessor::instance()->system->current_quest, place->quest_id,
                    &CurrentQuestParameter::questId) &&
           QuestUtility::GetStep(place->quest_id) == place->quest_step;
}

void AddQuestOffTalkEventObject::OnTriggerStay(Collider& other) {
    // This runs repeatedly while the player stays, so IsOffered prevents a second offer. It also
    // lets the talk appear if the quest step changes while the player is already inside.
    if (other.object().tag != GameDefine::PLAYER_TAG || prompt->IsOffered() || IsQuestHere()) return;
    prompt->OfferStory(event_id, object().Get<FieldObject>());
}

void AddQuestOffTalkEventObject::OnTriggerExit(Collider& other) {
    if (other.object().tag == GameDefine::PLAYER_TAG) prompt->Withdraw();
}

}
