#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// The character stands until the controller moves it.
class PawnIdleActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override {}

private:
    // The speed of movement that the animation shows. After walking or running, this speed falls to 0
    // gradually.
    float speed = 0;
};

// The character moves with the velocity that the controller demands.
class PawnMoveActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;
    // Returns the state for this speed, or `None` to stay in the current state.
    virtual ActionStateEventId Next(float speed) const = 0;

private:
    void ShowPace();
};

class PawnWalkActionState : public PawnMoveActionState {
protected:
    ActionStateEventId Next(float speed) const override;
};

class PawnRunActionState : public PawnMoveActionState {
protected:
    ActionStateEventId Next(float speed) const override;
};

// The character walks to `map_change_move_goal` by itself while the player enters or leaves a field.
class PawnMapChangeActionState final : public PawnActionState {
protected:
    void Update() override;
};

// The character inspects something, or picks it up. Field events end these states.
class PawnCheckActionState final : public PawnActionState {};
class PawnTakeActionState final : public PawnActionState {};

}
