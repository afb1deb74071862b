#pragma once

#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

// The end of a quest of the day, of an event or in the arena: the server counts it, the player sees what he
// gets, and then he leaves the field.
class QuestResultEvent final : public TaskEvent {
public:
    // Done when he has seen it; cancelled when the server can't be told.
    static Task<MainStateEvent> Create(QuestTypes in_type);

private:
    struct RewardList {
        ClientAPI::IoItemResult first_reward, reward;
        // That of an event has more to tell. Missing when the server doesn't count it.
        std::optional<EventQuestResultPopup::InitData> event_battle;
    };
    Task<MainStateEvent> Run() override;
    Task<RewardList> End(QuestTypes type);
    Task<RewardList> EndDailyQuest();
    Task<RewardList> EndArena();
    Task<RewardList> EndEventBattle();
    static Task<> ShowEventBattle(std::optional<EventQuestResultPopup::InitData> result);
    // What else has changed with it.
    Task<> Refresh(int what);
    // The enemies of the quest, who pay too.
    Task<ClientAPI::IoItemResult> EndBattle(int quest_id);
};

}
