/*
 * Provides the base class for the states of a pawn's state machine, and a test for the movement
 * events.
 */
#pragma once

#include "engine/core/StateMachine.h"
#include "game/world/ActionStateEventId.h"

namespace solvane {

class PawnObject;

inline bool IsLocomotion(ActionStateEventId event) {
    return event == ActionStateEventId::Idle || event == ActionStateEventId::Walk ||
           event == ActionStateEventId::Run;
}

class PawnActionState : public StateMachine<PawnObject>::State {};

}
