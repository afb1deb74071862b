#pragma once

#include "engine/core/StateMachine.h"
#include "game/field/events/EventBase.h"

namespace solvane {

namespace ClientAPI {
struct ResponceUpdateMainStoryQuest;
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
// back what the event took, also when the step was broken off. What a step can't go on without leads the
// player to the title when it fails.
class QuestBaseEvent : public EventBase {
public:
    // The screen is dark while it begins, and light when it has.
    bool start_fade_out = false, start_fade_in = false;
    // What is played tells that the player has failed: the quest stays at this step, which begins anew.
    bool is_failure = false;

    // From the end on always `Event`: only then the main scene hears where to go.
    EventType GetEventType() const override { return HasBegun() ? EventType::Event : EventType::Playable; }
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    bool HasBegun() const;
    // Whether the player is in a step of any quest.
    static bool IsAnyPlayed();

protected:
    // `UpdateEvent` is being called.
    bool IsInMain() const;

    // Whether the quest has come to this step.
    virtual bool CheckEvent() const;
    virtual Task<> StartEvent() = 0;
    virtual bool UpdateEvent() = 0;
    virtual Task<> EndEvent() = 0;
    // The field goes, or is built anew, once this event is gone.
    bool IsFieldLeft() const { return way.value_or(MainStateEvent::None) != MainStateEvent::None; }
    // The player goes on in another field, or in this one as it is then: he needn't see it once more before.
    bool LeadsElsewhere() const;
    // The step ends without a word: neither the quest nor the player goes on from here.
    void ForgetQuest();

    // The player leaves the field by himself afterwards.
    bool is_led_on = false;
    // What the player got for a battle of this step, for whoever settles the step.
    std::shared_ptr<const ClientAPI::ResponseBattleEndData> response_battle_end_data;

private:
    enum class QuestStateEvent { Init, Main, Exit, Mapjump, Eventjump, Notjump, ClearMainQuest };
    using State = StateMachine<QuestBaseEvent>::State;
    class TaskState;
    class WaitState;
    class InitState;
    class MainState;
    class ExitState;
    class MapjumpState;
    class EventjumpState;
    class NotJumpState;
    class MainQuestCleartState;

    // The next step can take the place of this one.
    bool isSeamless() const;
    // Its quest's other events go before this one, and those that come from now on stay.
    void MakeWay();
    // After this the event is gone.
    void Leave(MainStateEvent in_way) { way = in_way; }

    // None once the step was broken off.
    Own<StateMachine<QuestBaseEvent>> state_machine;
    std::optional<MainStateEvent> way;
    // What a quest of the story has brought that is over with this step.
    std::shared_ptr<const ClientAPI::ResponceUpdateMainStoryQuest> cleared_story;
};

}
