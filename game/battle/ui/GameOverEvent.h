#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Winds up a battle that was lost or given up, and leads to where the player goes on.
class GameOverEvent final : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    void Exit() override;

private:
    bool fade_out = false;
};

}
