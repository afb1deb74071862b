#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// The player has learned something; a new rank stops the world for a moment.
class PlayerRankUpEvent final : public EventBase {
public:
    // Done when the player has seen what that much more experience has brought.
    static Task<> Create(int in_gained_exp);
    MainStateEvent Proc() override;

private:
    Task<> shown;
};

}
