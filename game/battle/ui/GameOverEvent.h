#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

namespace ClientAPI {
struct ResponceStartMainStoryQuest;
}

// Winds up a battle that was lost or given up, and leads to where the player goes on: into the field again,
// home after a daily quest or the arena, and to the beginning of a quest of the story.
class GameOverEvent final : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> Cover();
    // The daily quest is over.
    Task<> ConnectStart(int in_quest_id);
    // The quest begins anew, from home.
    Task<> QuestRetry();
    void DebugQuestRetry();
    static void SetCurrentQuests(const ClientAPI::ResponceStartMainStoryQuest& in_reply);
    // Nothing of the battle is heard or pressed any more.
    static void RemoveData();
    static void ConnectCallBack();

    bool fade_out = false;
    // Nothing is left to tell the server.
    bool connect_fin = false;
    QuestTypes m_quest_type{};
};

}
