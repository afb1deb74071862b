#pragma once

#include "game/field/main/MainPlayableState.h"

namespace solvane {

// Several players play in one field. Nothing leads on from here: the scene ends when they go back to their
// room.
class MainMultiplayableState final : public MainPlayableState {
    void Enter() override { Begin().Forget(); }
    Task<> Begin();
    Task<bool> TryToPrepare();
};

}
