#include "game/field/events/MainStoryResultEvent.h"

#include "game/field/events/QuestEndEvent.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/OwnedThings.h"

namespace solvane {

void MainStoryResultEvent::StartResult(const ClientAPI::IoItemResult& in_first_reward,
                                       const ClientAPI::IoItemResult& in_quest_reward) {
    const auto data = GameDataAccessor::instance();
    const int exp = data->system->user.exp;
    data->temp->main_story_result_parameter = {};
    if (!in_first_reward.addItemList.empty())
        data->temp->main_story_result_parameter = {exp, in_first_reward};
    SystemUtility::SetPlayerExp(exp + SystemUtility::GetRewardPlayerExp(in_first_reward) +
                                SystemUtility::GetRewardPlayerExp(in_quest_reward));
}

MainStateEvent MainStoryResultEvent::Proc() {
    const auto events = EventManager::instance();
    const int quest = event_data->quest_id;
    events->DestroyEvent(this);
    events->CreateEvent<QuestEndEvent>(EventData("quest end", quest));
    return MainStateEvent::None;
}

}
