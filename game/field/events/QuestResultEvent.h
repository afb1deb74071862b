#pragma once

#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

// Ends a daily quest, an event quest or an arena battle: reports it to the server and shows the rewards. Then
// the player leaves the field.
class QuestResultEvent final : public TaskEvent {
public:
    // Reports the end of the quest to the server, and shows the rewards until the player closes them.
    // Returns where the main scene goes next.
    static Task<MainStateEvent> Create(QuestTypes in_type);

private:
    struct RewardList {
        ClientAPI::IoItemResult first_reward, reward;
        // Only for event quests, whose result shows more than rewards. Empty if the report to the server has
        // failed.
        std::optional<EventQuestResultPopup::InitData> event_battle;
    };
    Task<MainStateEvent> Run() override;
    Task<RewardList> End(QuestTypes type);
    Task<RewardList> EndDailyQuest();
    Task<RewardList> EndArena();
    Task<RewardList> EndEventBattle();
    static Task<> ShowEventBattle(std::optional<EventQuestResultPopup::InitData> result);
    // Fetches the player's data that the quest may have changed. `what` combines flags of
    // GetUserInfoAPI::UserInfo.
    Task<> Refresh(int what);
    // Tells the server that the battle of a daily quest is over, and returns the rewards for that battle.
    Task<ClientAPI::IoItemResult> EndBattle(int quest_id);
};

}
