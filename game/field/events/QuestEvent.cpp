/*
 * Waits until the quest reaches the event's step, plays the story once, then destroys the event
 * and, if a target field is given, sends the player there through `map_start_parameter`.
 */
#include "game/field/events/QuestEvent.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

Task<> QuestEvent::Play() {
    co_await story->Play(script_id);
    if (event_data->field_id != 0) co_await UIManager::instance()->Cover();
}

MainStateEvent QuestEvent::Proc() {
    if (!play_task && QuestUtility::GetStep(event_data->quest_id) == event_data->step) play_task = Play();
    if (!play_task.IsDone()) return MainStateEvent::None;
    EventManager::instance()->DestroyEvent(this);
    // After a failed story the player stays in this field, even if the event names another one.
    if (event_data->field_id == 0 || play_task.HasFailed()) return MainStateEvent::None;
    const auto data = GameDataAccessor::instance();
    data->temp->map_start_parameter.field_id = event_data->field_id;
    data->temp->map_start_parameter.start_index = event_data->start_index;
    data->game->continued.valid = false;
    return MainStateEvent::Next;
}

void QuestEvent::Exit() {
    EventBase::Exit();
    story->End().Forget();
}

}
