/*
 * Handles the player coming near two kinds of field objects. A drop item offers an event through
 * the prompt and gives it `Reaction`, which plays a sound and deactivates the object. A cool-down
 * object first waits for its icon, then sets the icon's timer from the shared `temp` data.
 */
#include "game/field/free/DropItemObject.h"

#include "game/battle/ui/DropItemEvent.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/scene/FieldTips.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TipsType.h"

namespace solvane {

void DropItemObject::OnPlayerEnter() {
    ShowFieldTips(TipsType::DropItem);
    const auto drop_event = EventManager::instance()->CreateEvent<DropItemEvent>(EventData("drop item"));
    drop_event->SetReaction({this, &DropItemObject::Reaction});
    drop_event->SetFieldObjectParameter(field_object_parameter);
    prompt->OfferEvent({.icon_addresable_name = "UI/Suggest/CheckIcon"}, drop_event);
}

void DropItemObject::Reaction() {
    SoundManager::instance()->PlayCRI("se_sys_quest_item_get", "Sound/quest", false);
    object().SetActive(false);
}

Task<> CoolDownObject::ShowTime() {
    const auto icon = co_await icon_data.Await(
        WorldLabels()->CreateFollwingSuggestUI("UI/Suggest/CoolDownIcon", &object(), {0, 1, 0}));
    if (!icon) co_return;
    // Read the list after the wait, so that changes made while the icon was being created count.
    const auto& used = GameDataAccessor::instance()->temp->field_move_parameter.coolDownObjects;
    const auto own = std::ranges::find(used, field_object_parameter->id,
                                       &ClientAPI::IoOnceFieldGenerateIdData::generateId);
    // An object whose id isn't in the list keeps its icon, but no timer is set.
    if (own != used.end()) icon->created_object->GetRequired<CoolDownIcon>().SetTimer(own->nextAt);
}

}
