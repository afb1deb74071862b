#pragma once

#include "game/battle/pawn/BattlePawnActionStateMachine.h"

namespace solvane {

// Base class of the states in which a fighter acts.
class BattlePawnActionState : public PawnActionState {
public:
    // Looks up the pawn's state machine and controller, which may have changed since the last call.
    void Bind();

protected:
    void Enter() override;
    void Exit() override;
    // Changes the state. Use this function instead of the state machine's `SendEvent`, which doesn't update
    // `current_action_state_id`.
    void SendEvent(ActionStateEventId in_state);
    // Ends an action: the character stands, or begins to die if it has no HP left.
    void SendIdle();
    // Makes the character die if it has no HP left. Returns false if the character has HP left, or can't die
    // in its current state.
    bool Die();

    // These functions use the state machine and the controller that `Bind` has stored. `Bind` is called again
    // if the controller is replaced.
    BattlePawnActionStateMachine& machine() const { return *state_machine; }
    BattleController& controller() const { return *battle_controller; }
    BattleParameter& parameter() const;
    bool IsDead() const;
    // Whether the character stands, walks or runs next. Only valid in Exit, when `current_action_state_id` is
    // already the next state.
    bool IsNextStateLocomotionState() const { return IsLocomotion(machine().current_action_state_id); }
    float GetFacialBlendTime() const;
    // Whether the game is showing a last hit in slow motion: the hit that kills a boss or the last enemy.
    static bool IsLastHit();
    // Cancels the clip that InsertAnim plays, and stops the character's movement.
    void StandStill();
    // Turns the character to the rotation that a hit gives it. A quaternion of zeros changes nothing.
    void Face(glm::quat in_rotation);

    Ref<BattlePawnActionStateMachine> state_machine;
    Ref<BattleController> battle_controller;
    // Whether InsertAnim is still playing a clip. States check this as well as the clip's `end` callback,
    // which is never called if another clip has replaced the state's clip.
    bool IsClipPlaying() const { return machine().IsInsertAnimPlay(); }
    bool IsAnimOver() const { return anim_end || !IsClipPlaying(); }

    // Whether the action's animation has ended.
    bool anim_end = false;
};

}
