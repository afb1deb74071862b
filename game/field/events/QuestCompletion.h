#pragma once

#include "game/data/SystemParameters.h"
#include "game/field/events/EventBase.h"

namespace solvane {

namespace ClientAPI {
struct FieldStateReply;
struct ResponceUpdateMainStoryQuest;
struct ResponceUpdateSubQuest;
struct ResponseBattleEndData;
}

// Completes a quest step: reports it to the server, and applies the quest's progress and the rewards from the
// reply. For daily, event and arena quests it also shows the result.
class QuestCompletion final : public Object {
public:
    using StoryResult = std::shared_ptr<const ClientAPI::ResponceUpdateMainStoryQuest>;

    explicit QuestCompletion(IEvent& in_step) : QuestCompletion(&in_step, in_step.GetEventData()) {}
    // For callers that have no IEvent for the quest step, only the step's data. The requests to the server
    // are cancelled when `in_asker` is destroyed.
    QuestCompletion(Ref<Object> in_asker, EventData in_step) : asker(in_asker), data(std::move(in_step)) {}

    // Completes the quest step. Returns the server's reply if this was the last step of a main story quest,
    // and null otherwise. `in_battle` is the server's reply to the step's battle, or null without a battle.
    // In main quests, the battle's rewards are added to those of the step.
    Task<StoryResult> ConnectQuestUpdate(std::shared_ptr<const ClientAPI::ResponseBattleEndData> in_battle);

    // The rewards of all steps of the main story quest so far.
    static const ClientAPI::ResponceUpdateMainStoryQuest& EarnedRewards();

    // Reports to the server the tutorial steps that the player has already finished. If the game was closed
    // between a tutorial and its report, the quest would be stuck, so this is called whenever a field is
    // built. Returns the server's last reply if the quest has ended with it, and null otherwise.
    Task<StoryResult> ReportKnownTutorials();

private:
    Task<StoryResult> UpdateMain(std::shared_ptr<const ClientAPI::ResponseBattleEndData> battle);
    // Reports one completed step of the main story quest to the server.
    Task<StoryResult> ReportMain();
    void ApplyMainReply(const ClientAPI::ResponceUpdateMainStoryQuest& reply) const;
    // Whether the quest's current step is a tutorial that the player has finished already.
    bool IsSkipTutorialQuest() const;
    // Saves the game. After a restart the player continues at the current place or, if the quest continues in
    // another field, at the beginning of that field. Returns whether the game was saved.
    bool SaveHere() const;

    Task<> StartSub();
    Task<> UpdateSub();
    void EndSub(const ClientAPI::ResponceUpdateSubQuest& reply) const;

    // For developers: advances the quest without the server.
    void QuestUpdate() const;
    void BeginNextStory() const;

    const CurrentQuestParameter* Current() const;
    static void ShowField(const ClientAPI::FieldStateReply& reply);

    const Ref<Object> asker;
    const EventData data;
};

}
