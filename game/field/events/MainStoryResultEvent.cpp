/*
 * Stores the first-completion rewards of a story quest for later display, and then replaces itself
 * with a QuestEndEvent for the same quest.
 */
#include "game/field/events/MainStoryResultEvent.h"

#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/QuestEndEvent.h"

namespace solvane {

void MainStoryResultEvent::StartResult(const ClientAPI::IoItemResult& in_first_reward, ExpGain in_exp) {
    MainStoryResultParameter& result = GameDataAccessor::instance()->temp->main_story_result_parameter;
    // Without this reset, a quest that gives no items would leave the previous quest's rewards in
    // place.
    result = {};
    if (!in_first_reward.addItemList.empty()) result = {in_exp, in_first_reward};
}

MainStateEvent MainStoryResultEvent::Proc() {
    const auto events = EventManager::instance();
    const int quest = event_data->quest_id;
    events->DestroyEvent(this);
    events->CreateEvent<QuestEndEvent>(EventData("quest end", quest));
    return MainStateEvent::None;
}

}
