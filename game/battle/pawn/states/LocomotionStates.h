#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// Stands until the controller wants the character to move.
class PawnIdleActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override {}

private:
    // Animation speed; lets a running character slow down until it stands.
    float speed = 0;
};

// Moves with the velocity that the controller demands.
class PawnMoveActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;
    // The state that fits the speed; `None` to stay in this one.
    virtual ActionStateEventId Next(float speed) const = 0;
};

class PawnWalkActionState : public PawnMoveActionState {
protected:
    ActionStateEventId Next(float speed) const override;
};

class PawnRunActionState : public PawnMoveActionState {
protected:
    ActionStateEventId Next(float speed) const override;
};

// Walks to `map_change_move_goal` by itself, to leave the map.
class PawnMapChangeActionState final : public PawnActionState {
protected:
    void Update() override;
};

// Inspects something, or picks it up. The events of the field end these states.
class PawnCheckActionState final : public PawnActionState {};
class PawnTakeActionState final : public PawnActionState {};

}
