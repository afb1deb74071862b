#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// Stands, until the controller wants to go somewhere.
class PawnIdleActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override {}

private:
    // Eases a character that ran into standing.
    float speed = 0;
};

// Goes where the controller wants to, at its pace.
class PawnMoveActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;
    // What fits the pace; `None` goes on.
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

// Walks out of the map by itself.
class PawnMapChangeActionState final : public PawnActionState {
protected:
    void Update() override;
};

// Looks at something, or picks it up; the field's events move it on.
class PawnCheckActionState final : public PawnActionState {};
class PawnTakeActionState final : public PawnActionState {};

}
