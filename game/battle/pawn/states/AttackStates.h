#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// The chain of normal attacks. Each follows the last when it was asked for in time.
class PawnAttackActionState final : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    // The next of the chain; none when it has come to its end.
    skill::NormalAttackSkill* NextAttack();
    void LookAtTarget();
    Ref<FieldObject> ChooseTarget();

    // The state is left for the next attack.
    bool is_next_attack = false;
    int AttackCount = 0;
    // For as long as the chain lasts.
    int add_resist_Knockback = 0;
    bool is_chain = false;
};

// Runs one skill from its start to its end.
class PawnSkillActionState : public BattlePawnActionState {
protected:
    void Update() override;
    void Exit() override;
    // Without a skill the character stands again.
    void StartSkill(skill::ActiveSkill* in_skill);
    // False once the skill and its animation have ended.
    bool StepSkill();
    // For what is no attack, so that nobody waits for its end.
    void ExitSkill();
    void AddResistKnockback(int in_value);
    // Lets the animator play its own motion again.
    void PlayLocomotion();

private:
    int add_resist_Knockback = 0;
};

class PawnSpecialSkillActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
};

// Nobody can hurt the character meanwhile.
class PawnTeamAttackSkillActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
    void Exit() override;
};

class PawnTrampleAttackState final : public PawnSkillActionState {
protected:
    void Enter() override;
};

// Holds an opponent, who is let go when the grab is left early.
class PawnGrappleSkillActionState final : public PawnSkillActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    void Miss(ClipRef in_clip);

    bool is_grapple_cancel = true;
};

class PawnAngerActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
};

// A taunt.
class PawnGordActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
};

}
