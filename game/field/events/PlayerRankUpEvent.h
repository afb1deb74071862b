#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// The player has learned something; a new rank stops the world for a moment.
class PlayerRankUpEvent final : public EventBase {
public:
    // Done when the player has seen what it has brought.
    static Task<> Create(ExpGain in_exp);
    MainStateEvent Proc() override;

private:
    Task<> shown;
};

}
