#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Celebrates a new player rank, while the field is paused.
class PlayerRankUpEvent final : public EventBase {
public:
    // Done when the player has closed the celebration; at once if the experience brings no new rank.
    static Task<> Create(ExpGain in_exp);
    MainStateEvent Proc() override;

private:
    Task<> shown;
};

}
