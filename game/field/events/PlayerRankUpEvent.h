#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// The player has learned something; a new rank stops the world for a moment.
class PlayerRankUpEvent final : public EventBase {
public:
    static void Create(int in_exp);
    MainStateEvent Proc() override;

private:
    Task<> shown;
};

}
