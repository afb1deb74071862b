#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Leaves the field after a quest of the story.
class QuestEndEvent final : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
};

}
