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

// A step of a quest is over. The server is told, and what it answers becomes the player's: how the quest goes
// on, and what he has earned. Kinds of quests that end with a result show that.
class QuestCompletion final : public Object {
public:
    using StoryResult = std::shared_ptr<const ClientAPI::ResponceUpdateMainStoryQuest>;

    explicit QuestCompletion(IEvent& in_step) : QuestCompletion(&in_step, in_step.GetEventData()) {}
    // For who can tell of a step without having played it.
    QuestCompletion(Ref<Object> in_asker, EventData in_step) : asker(in_asker), data(std::move(in_step)) {}

    // Gives what a quest of the story has brought that is over now. A battle of the step may have paid
    // already.
    Task<StoryResult> ConnectQuestUpdate(std::shared_ptr<const ClientAPI::ResponseBattleEndData> in_battle);

    // What all steps of the story's quest have brought together.
    static const ClientAPI::ResponceUpdateMainStoryQuest& Earned();

    // The game may have ended between a lesson and its report. Whoever builds a field makes up for that, or
    // the quest would stand still. Gives what it has brought if that was the end of it.
    Task<StoryResult> ReportKnownTutorials();

private:
    Task<StoryResult> UpdateMain(std::shared_ptr<const ClientAPI::ResponseBattleEndData> battle);
    // Of one step.
    Task<StoryResult> ReportMain();
    void TakeMain(const ClientAPI::ResponceUpdateMainStoryQuest& reply) const;
    // A tutorial that the player knows already.
    bool IsSkipTutorialQuest() const;
    // Or where the quest goes on, should the game end on the way there. False when the game was not saved.
    bool SaveHere() const;

    Task<> StartSub();
    Task<> UpdateSub();
    void EndSub(const ClientAPI::ResponceUpdateSubQuest& reply) const;

    // Without the server, for developers.
    void QuestUpdate() const;
    void BeginNextStory() const;

    const CurrentQuestParameter* Current() const;
    static void ShowField(const ClientAPI::FieldStateReply& reply);

    const Ref<Object> asker;
    const EventData data;
};

}
