#pragma once

#include "game/battle/pawn/BattlePawnActionStateMachine.h"

namespace solvane {

// Something that a fighter does. States ask for the next one with their own `SendEvent`.
class BattlePawnActionState : public PawnActionState {
public:
    // Takes up the character's machine and controller, which may be others than at the last time.
    void Bind();

protected:
    void Enter() override;
    void Exit() override;
    void SendEvent(ActionStateEventId in_state);
    // What follows when an action has ended: the character stands, or begins to die.
    void SendIdle();
    // For a character without HP. False while it lives, and when it can't fall from what it does now.
    bool Die();

    // The machine and the controller, who may hand over to another while the state runs.
    BattlePawnActionStateMachine& machine() const { return *state_machine; }
    BattleController& controller() const { return *battle_controller; }
    BattleParameter& parameter() const;
    bool IsDead() const;
    // Whether the character goes on to stand or walk. To be asked when the state is left.
    bool IsNextStateLocomotionState() const { return IsLocomotion(machine().current_action_state_id); }
    float GetFacialBlendTime() const;
    // The battle ends in slow motion.
    static bool IsLastHit();
    // Cancels what plays over the character's motion, and lets it stand.
    void StandStill();
    // Faces where a hit turns it; one that says nothing leaves it as it is.
    void Face(glm::quat in_rotation);

    Ref<BattlePawnActionStateMachine> state_machine;
    Ref<BattleController> battle_controller;
    // Whether a clip still plays over the character's motion. Another may have taken the place of the one
    // that a state waits for, and never tells its end.
    bool IsClipPlaying() const { return machine().IsInsertAnimPlay(); }
    bool IsAnimOver() const { return anim_end || !IsClipPlaying(); }

    // The animation of the skill that this state runs has ended.
    bool anim_end = false;
};

}
