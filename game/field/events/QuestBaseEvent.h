#pragma once

#include "engine/core/StateMachine.h"
#include "game/field/events/EventBase.h"

namespace solvane {

namespace ClientAPI {
struct ResponceUpdateMainStoryQuest;
struct ResponseBattleEndData;
}

// One step of a quest, which usually pauses the field. The step begins when the quest has come to this step
// and no other quest step is running. Afterwards the quest continues with its next step or its result.
class QuestBaseEvent : public EventBase {
public:
    // Whether the screen fades to black while the step begins, and fades in again once it has begun.
    bool start_fade_out = false, start_fade_in = false;
    // Set if the player has failed: the quest then stays at this step, which starts again.
    bool is_failure = false;

    // Returns `Event`, which pauses the field, as soon as the step begins. Derived classes may return
    // `Playable` until `UpdateEvent` has returned true, but not longer: the result of `Proc`, which says
    // where the player goes next, is ignored for `Playable` events.
    EventType GetEventType() const override { return HasBegun() ? EventType::Event : EventType::Playable; }
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    bool HasBegun() const;
    // Whether a step of any quest has begun and hasn't ended yet.
    static bool IsAnyPlayed();

protected:
    // Whether `StartEvent` has ended and `EndEvent` hasn't begun yet.
    bool IsInMain() const;

    // Whether the quest has come to the step that this event represents.
    virtual bool CheckEvent() const;
    // Begins the step. If `StartEvent` or `UpdateEvent` throws an error, the player returns to the title.
    virtual Task<> StartEvent() = 0;
    // Called in every frame after `StartEvent`, until `UpdateEvent` returns true.
    virtual bool UpdateEvent() = 0;
    // Cleans up after this event. Meanwhile QuestCompletion reports the finished quest step to the server.
    virtual Task<> EndEvent() = 0;
    // True once this event has ended, if the main scene then leaves the field or builds the field again.
    bool IsFieldLeft() const {
        return main_state_event.value_or(MainStateEvent::None) != MainStateEvent::None;
    }
    // Whether the present field is certain to be left or built again after this event. The screen can then
    // stay dark until the next field appears.
    bool LeadsElsewhere() const;
    // Detaches the event from its quest. The event then ends without a report to the server, and doesn't take
    // the player to another field.
    void ForgetQuest();

    // Set if another event, such as a MenuEvent, decides where the player goes after this event.
    bool is_redirected = false;
    // The server's reply after the battle in this quest step; null without a battle. In main quests,
    // QuestCompletion adds the battle's rewards to the rewards of the step.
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

    // Whether the next step can begin here without building the field again.
    bool isSeamless() const;
    // Removes the quest's other events, and detaches this event from the quest. Call this before the events
    // of the next step are created. Otherwise the end of this event would remove the new events too.
    void ClearQuestEvents();
    // Ends this event: `Proc` then destroys it, and passes `in_event` to the main scene.
    void Leave(MainStateEvent in_event) { main_state_event = in_event; }

    // Runs the states of this event. Null after an error, or if the step was cancelled.
    Own<StateMachine<QuestBaseEvent>> state_machine;
    std::optional<MainStateEvent> main_state_event;
    // The server's reply if this step was the last of a main story quest; null otherwise.
    std::shared_ptr<const ClientAPI::ResponceUpdateMainStoryQuest> cleared_story;
};

}
