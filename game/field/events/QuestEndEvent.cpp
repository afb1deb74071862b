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
    // Whether the first part of the game is over: the player has finished the tutorial of the home button or
    // of the gacha. TutorialEndEvent then leads to the download of the rest.
    const bool knows_way =
        data->IsEndTutorial(TipsType::TutorialHome) || data->IsEndTutorial(TipsType::TutorialGachaEnd);
    if (!knows_way || data->IsEndTutorial(TipsType::TutorialEnd)) return MainStateEvent::Menu;
    events->CreateEvent<TutorialEndEvent>(end);
    return MainStateEvent::None;
}

}
