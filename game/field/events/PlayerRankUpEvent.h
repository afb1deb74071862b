#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Celebrates a new player rank, while the field is paused.
class PlayerRankUpEvent final : public EventBase {
public:
    // Celebrates a new rank if the experience brings one. Ends when the player has closed the celebration.
    static Task<> Create(ExpGain in_exp);
    MainStateEvent Proc() override;

private:
    Task<> show_task;
};

}
