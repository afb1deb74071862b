#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"

namespace solvane {

// Leaves the field after a quest of the story.
class QuestEndEvent final : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override {
        EventBase::Init(std::move(in_event_data));
        GameDataAccessor::instance()->temp->quest_id = event_data->quest_id;
    }
    MainStateEvent Proc() override {
        EventManager::instance()->DestroyEvent(this);
        return MainStateEvent::Menu;
    }
};

}
