#include "game/field/events/QuestBaseEvent.h"

#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

bool QuestBaseEvent::CheckEvent() const {
    return QuestUtility::GetStep(event_data->quest_id) == event_data->step;
}

MainStateEvent QuestBaseEvent::Proc() {
    switch (phase) {
    case Phase::Wait:
        if (CheckEvent()) Begin();
        break;
    case Phase::Init:
        if (task.IsDone() && UIManager::instance()->GetFadeState() != Fade::State::FadeOut) GoOn();
        break;
    case Phase::Main:
        if (!UpdateEvent()) break;
        phase = Phase::Exit;
        task = EndEvent();
        break;
    case Phase::Exit:
        if (!task.IsDone()) break;
        EventManager::instance()->DestroyEvent(this);
        return way;
    }
    return MainStateEvent::None;
}

void QuestBaseEvent::Begin() {
    phase = Phase::Init;
    if (start_fade_out) UIManager::instance()->FadeOut();
    task = StartEvent();
}

void QuestBaseEvent::GoOn() {
    if (start_fade_in) UIManager::instance()->FadeIn();
    phase = Phase::Main;
    if (!task.HasFailed()) return;
    // What could not begin is offered again with the field.
    ForgetQuest();
    way = MainStateEvent::Next;
    phase = Phase::Exit;
}

void QuestBaseEvent::ForgetQuest() {
    auto data = std::make_shared<EventData>(*event_data);
    data->quest_id = 0;
    event_data = std::move(data);
    way = MainStateEvent::None;
}

}
