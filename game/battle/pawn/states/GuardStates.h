#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// The character guards as long as the button is held and the guard gauge lasts.
class PawnGuardActionState final : public BattlePawnActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    void Turn();
    // Turns the character towards an attacker whose hit the character has blocked, unless the player steers
    // the character.
    void AssistRotation(glm::quat in_rotation);
    void SetStatus();

    float current_assist_rotaion_time = 0;
    float low_angle = 0;
    // The latest requested action. In Exit, this is the action that follows the guard.
    ActionStateEventId is_next_state = ActionStateEventId::None;
};

// The guard is broken and the character staggers.
class PawnGuardBreakActionState final : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    float up_time = 0;
    float knock_back_move_time = 0;
    glm::vec3 knock_back_velocity = {0, 0, 0};
};

// The character dodges with a quick step.
class PawnAvoidActionState final : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;
};

// The character frees itself from a grab, and both fighters slide apart.
class PawnThrowTechActionState final : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    float throw_tech_anim_time = 0;
    float knock_back_move_time = 0;
    glm::vec3 knock_back_velocity = {0, 0, 0};
    glm::vec3 attacker_knock_back_velocity = {0, 0, 0};
    Ref<PawnObject> attacker;
};

}
