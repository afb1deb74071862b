#pragma once

#include "game/field/main/MainPlayableState.h"

namespace solvane {

// The state in which several players play in one field. No other state follows: the scene ends when they
// return to their co-op room.
class MainMultiplayableState final : public MainPlayableState {
    void Enter() override { Begin().Forget(); }
    Task<> Begin();
    Task<bool> TryToPrepare();
};

}
