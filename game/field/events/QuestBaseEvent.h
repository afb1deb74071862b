#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

namespace ClientAPI {
struct ResponseBattleEndData;
}

// One step of a quest. It waits beside the world until the quest has come to it; then the world waits, until
// the step is over and the field is built anew.
class QuestBaseEvent : public EventBase {
public:
    // The screen is dark while it begins, and light when it has.
    bool start_fade_out = false, start_fade_in = false;

    EventType GetEventType() const override {
        return phase == Phase::Wait ? EventType::Playable : EventType::Event;
    }
    MainStateEvent Proc() override;

protected:
    enum class Phase { Wait, Init, Main, Exit };
    Phase CurrentPhase() const { return phase; }

    virtual bool CheckEvent() const;
    virtual Task<> StartEvent() = 0;
    // In every frame, until it is true.
    virtual bool UpdateEvent() = 0;
    virtual Task<> EndEvent() = 0;
    // The step ends without a word: neither the quest nor the player goes on from here.
    void ForgetQuest();

    // What the player got for a battle of this step, for whoever settles the step.
    std::shared_ptr<const ClientAPI::ResponseBattleEndData> response_battle_end_data;

private:
    void Begin();
    void GoOn();

    Phase phase{};
    // What the main scene does afterwards.
    MainStateEvent way = MainStateEvent::Next;
    // The beginning, and later the end.
    Task<> task;
};

}
