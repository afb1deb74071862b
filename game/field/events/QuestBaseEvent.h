#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

namespace ClientAPI {
struct ResponseBattleEndData;
}

// One step of a quest. It waits beside the world until the quest has come to it and no other step is being
// played. Then the world stands still, unless the class says otherwise, and the step runs through:
//
//     StartEvent    begins what happens there; the screen may become dark meanwhile
//     UpdateEvent   in every frame after that, until it says true
//     EndEvent      cleans up, while the server hears of the step and the player gets what he has earned
//
// Afterwards the quest goes on: at the next step here, in another field, or with its result. `Exit` gives
// back what the event took, also when the step was broken off.
class QuestBaseEvent : public EventBase {
public:
    // The screen is dark while it begins, and light when it has.
    bool start_fade_out = false, start_fade_in = false;

    // From the end on always `Event`: only then the main scene hears where to go.
    EventType GetEventType() const override {
        return phase == Phase::Wait ? EventType::Playable : EventType::Event;
    }
    MainStateEvent Proc() override;

protected:
    // `UpdateEvent` is being called.
    bool IsInMain() const { return phase == Phase::Main; }

    // Whether the quest has come to this step.
    virtual bool CheckEvent() const;
    virtual Task<> StartEvent() = 0;
    virtual bool UpdateEvent() = 0;
    virtual Task<> EndEvent() = 0;
    // The step ends without a word: neither the quest nor the player goes on from here.
    void ForgetQuest();

    // What the player got for a battle of this step, for whoever settles the step.
    std::shared_ptr<const ClientAPI::ResponseBattleEndData> response_battle_end_data;

private:
    enum class Phase { Wait, Init, Main, Exit };
    void Begin();
    void GoOn();

    Phase phase{};
    // What the main scene does afterwards.
    MainStateEvent way = MainStateEvent::Next;
    // The beginning, and later the end.
    Task<> task;
};

}
