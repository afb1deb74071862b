#include "game/field/events/QuestBaseEvent.h"

#include "engine/core/CatchAndLog.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/QuestExitStates.h"
#include "game/field/events/QuestStates.h"
#include "game/field/main/PlayerUI.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/SystemUI.h"

namespace solvane {

void QuestBaseEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    EventBase::Init(std::move(in_event_data));
    using enum QuestStateEvent;
    state_machine = Make<StateMachine<QuestBaseEvent>>(*this);
    state_machine->AddTransition<WaitState, InitState>(int(QuestStateEvent::Init));
    state_machine->AddTransition<InitState, MainState>(int(Main));
    state_machine->AddTransition<MainState, ExitState>(int(QuestStateEvent::Exit));
    state_machine->AddTransition<ExitState, MapjumpState>(int(Mapjump));
    state_machine->AddTransition<ExitState, EventjumpState>(int(Eventjump));
    state_machine->AddTransition<ExitState, NotJumpState>(int(Notjump));
    state_machine->AddTransition<ExitState, MainQuestCleartState>(int(ClearMainQuest));
    state_machine->AddTransition<NotJumpState, EventjumpState>(int(Eventjump));
    state_machine->SetStartState<WaitState>();
}

bool QuestBaseEvent::HasBegun() const {
    if (!state_machine || state_machine->IsTransitionPending()) return true;
    return state_machine->IsRunning() && !state_machine->IsCurrentState<WaitState>();
}

bool QuestBaseEvent::IsAnyPlayed() {
    return EventManager::instance()->IsAny([](const IEvent& event) {
        const auto* step = dynamic_cast<const QuestBaseEvent*>(&event);
        return step && step->HasBegun();
    });
}

bool QuestBaseEvent::IsInMain() const { return state_machine && state_machine->IsCurrentState<MainState>(); }

bool QuestBaseEvent::CheckEvent() const {
    return QuestUtility::GetStep(event_data->quest_id) == event_data->step;
}

bool QuestBaseEvent::isSeamless() const {
    const auto* placed = dynamic_cast<const ISeamlessQuestEventObject*>(this);
    const auto& quests = GameDataAccessor::instance()->system->current_quest;
    const auto quest = std::ranges::find(quests, event_data->quest_id, &CurrentQuestParameter::questId);
    if (!placed || !placed->QuestObject() || quest == quests.end()) return false;
    if (event_data->field_id == 0) return true;
    // The event names a field to go to. The player can then stay in the current field only if the quest
    // belongs to the main story, and the quest's next step takes place in this field.
    const auto next = MasterDataAccessor::instance()->GetQuestStepMaster(quest->questId, quest->step);
    const bool is_here = next && next->fieldId == PlayerUI::instance()->GetFieldID();
    return is_here && QuestTypes(event_data->quest_type) == QuestTypes::Main;
}

bool QuestBaseEvent::LeadsElsewhere() const {
    const auto type = QuestTypes(event_data->quest_type);
    const bool is_story = type == QuestTypes::Main || type == QuestTypes::Sub;
    return is_story && !is_redirected && !dynamic_cast<const ISeamlessQuestEventObject*>(this);
}

void QuestBaseEvent::ClearQuestEvents() {
    EventManager::instance()->DestroyQuest(event_data->quest_id, this);
    auto data = std::make_shared<EventData>(*event_data);
    data->quest_id = 0;
    event_data = std::move(data);
}

void QuestBaseEvent::ForgetQuest() {
    auto data = std::make_shared<EventData>(*event_data);
    data->quest_id = data->quest_type = data->field_id = 0;
    event_data = std::move(data);
}

MainStateEvent QuestBaseEvent::Proc() {
    if (!state_machine) return MainStateEvent::None;
    const bool was_event = GetEventType() == EventType::Event;
    try {
        state_machine->Update();
    } catch (const Cancelled&) {
        // The game is already changing to another scene, so this event must not continue.
        state_machine = nullptr;
    } catch (const std::exception&) {
        // The failed step would keep the field paused for ever. So show an error message, after which the
        // player returns to the title screen.
        LogCurrentException(ClassName(*this));
        state_machine = nullptr;
        SceneManager::instance()->ShowFailure();
    }
    // If the event was `Playable` before the update (`!was_event`), EventManager ignores the returned value.
    // So return a `main_state_event` that leaves the field only in the next frame.
    if (!main_state_event || (IsFieldLeft() && !was_event)) return MainStateEvent::None;
    if (main_state_event == MainStateEvent::Next) UIManager::instance()->SystemUI()->DisplayLoadScreen(true);
    EventManager::instance()->DestroyEvent(this);
    return *main_state_event;
}

}
