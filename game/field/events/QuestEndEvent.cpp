#include "game/field/events/QuestEndEvent.h"

#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/TutorialEndEvent.h"
#include "game/ui/TipsType.h"

namespace solvane {

void QuestEndEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    EventBase::Init(std::move(in_event_data));
    GameDataAccessor::instance()->temp->quest_id = event_data->quest_id;
}

MainStateEvent QuestEndEvent::Proc() {
    const auto data = GameDataAccessor::instance();
    const auto events = EventManager::instance();
    const EventData end("tutorial end", event_data->quest_id);
    events->DestroyEvent(this);
    // The first part of the game ends with the tutorial of the home button or of the gacha. TutorialEndEvent
    // then leads to the download of the data for the remaining game.
    const bool is_first_part_over =
        data->IsEndTutorial(TipsType::TutorialHome) || data->IsEndTutorial(TipsType::TutorialGachaEnd);
    if (!is_first_part_over || data->IsEndTutorial(TipsType::TutorialEnd)) return MainStateEvent::Menu;
    events->CreateEvent<TutorialEndEvent>(end);
    return MainStateEvent::None;
}

}
