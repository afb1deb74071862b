#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// Takes a hit, as the machine's `damage_action_data` says.
class PawnDamageActionState : public BattlePawnActionState {
protected:
    void Enter() override;
    void Exit() override;
    // Plays a clip of the reaction.
    struct Play {
        float blend_in = -1;
        float blend_out = 0.3f;
        bool loop = false;
        // Keeps the last pose.
        bool hold = false;
    };
    void PlayAnim(const ClipRef& in_clip, Play in_play, Callback<> in_end = {});
    // Once on the ground the character stays there for a while.
    void FallDown();
};

class PawnFlinchActionState final : public PawnDamageActionState {
protected:
    void Enter() override;
    void Update() override;

private:
    float up_time = 0;
};

// Sways, as long as the effect lasts.
class PawnSwoonActionState final : public PawnDamageActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    HumanBone attach_bone = HumanBone::Head;
};

// Flies off and lands on the ground.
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
    // A later hit doesn't change the flight.
    skill::DamageActionData damage_action_data;
};

class PawnLauncherActionState : public PawnDamageActionState {
protected:
    void Enter() override;
    void Update() override;

private:
    void Land();

    // A later hit doesn't change how he lies and gets up.
    skill::DamageActionData damage_action_data;
};

class PawnDownActionState final : public PawnLauncherActionState {};

class PawnBreakDownActionState final : public PawnLauncherActionState {
protected:
    void Exit() override;
};

// Lies on the ground, out of reach of most attacks, and gets up.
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
    ClipRef down_anim_lp;
    // Still to play, for getting up.
    ClipRef down_anim_ed;
    bool is_insert = false;
};

// Is held by an opponent, and can free itself for a moment.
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
    // With which he can still free himself.
    std::shared_ptr<const skill::ThrowTech> throw_tech;
};

}
