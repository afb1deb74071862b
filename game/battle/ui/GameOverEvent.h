#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

namespace ClientAPI {
struct ResponceStartMainStoryQuest;
}

// Ends a battle that was lost or given up, and decides where the player continues: in the field, at home
// after a daily quest or an arena battle, or at the beginning of a main quest.
class GameOverEvent final : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> Cover();
    // Despite the function's name, tells the server that the player gives up the daily quest.
    Task<> ConnectStart(int in_quest_id);
    // Starts the main quest again on the server, and goes to the home scene, where the player can enter the
    // quest.
    Task<> QuestRetry();
    void DebugQuestRetry();
    static void SetCurrentQuests(const ClientAPI::ResponceStartMainStoryQuest& in_reply);
    // Stops the sounds, and removes the handlers of the back key.
    static void RemoveData();
    static void ConnectCallBack();

    bool fade_out = false;
    // Whether the request to the server has ended. Also true if no request is needed.
    bool connect_fin = false;
    QuestTypes m_quest_type{};
};

}
