#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// Base of the states in which a character reacts to a hit. The state machine's `damage_action_data` describes
// the reaction.
class PawnDamageActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Exit() override;
    // How PlayAnim plays a clip. A negative `blend_in` stands for the common value of damage animations.
    struct Play {
        float blend_in = -1;
        float blend_out = 0.3f;
        bool loop = false;
        // Whether the character stays in the clip's last pose after the clip has ended.
        bool hold = false;
    };
    void PlayAnim(const ClipPtr& in_clip, Play in_play, Callback<> in_end = {});
    // Starts the state in which the character lies on the ground.
    void FallDown();
};

class PawnFlinchActionState final : public PawnDamageActionState {
protected:
    void Enter() override;
    void Update() override;

private:
    float up_time = 0;
};

// The character sways as long as the status effect Swoon lasts.
class PawnSwoonActionState final : public PawnDamageActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    HumanBone attach_bone = HumanBone::Head;
};

// The character flies off and lands on the ground.
class PawnBlownAwayActionState final : public PawnDamageActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    float up_time = 0;
    bool is_move_time = false;
    // A copy, so that a later hit doesn't change the flight.
    skill::DamageActionData damage_action_data;
};

class PawnLauncherActionState : public PawnDamageActionState {
protected:
    void Enter() override;
    void Update() override;

private:
    void Land();

    // A copy, so that a later hit doesn't change how the character lies and gets up.
    skill::DamageActionData damage_action_data;
};

class PawnDownActionState final : public PawnLauncherActionState {};

class PawnBreakDownActionState final : public PawnLauncherActionState {
protected:
    void Exit() override;
};

// The character lies on the ground, out of reach of most attacks, and then gets up.
class PawnDownLoopActionState final : public PawnDamageActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    void SetAnimDown(bool in_down);

    float up_time = 0;
    ClipPtr down_anim_lp;
    // The clip for getting up; null as soon as the clip has begun.
    ClipPtr down_anim_ed;
    bool is_insert = false;
};

// An opponent holds the character. During the first moments, the character can free itself.
class PawnGrappleDamageActionState final : public PawnDamageActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    void AnimEnd();
    void CloseThrowTech();

    bool is_anim_end = false;
    float current_time = 0;
    float damage_action_time = 0;
    // How the character can free itself. Null if it can't, or if the time for it is over.
    std::shared_ptr<const skill::ThrowTech> throw_tech;
};

}
