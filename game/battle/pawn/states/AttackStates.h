#pragma once

#include "game/battle/pawn/BattlePawnActionState.h"

namespace solvane {

// The chain of normal attacks. Each attack follows the previous one if it was requested in time.
class PawnAttackActionState final : public BattlePawnActionState {
protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    // Returns the next attack of the chain. After the last attack, returns the first attack if
    // `is_normal_attack_loop` is set, otherwise null. Returns null if the character has no normal attacks.
    skill::NormalAttackSkill* NextAttack();
    void LookAtTarget();
    Ref<FieldObject> ChooseTarget();

    // Set if Exit is called only to begin the next attack of the chain.
    bool is_next_attack = false;
    int AttackCount = 0;
    // Added to the character's knockback resistance until the chain of normal attacks ends.
    int add_resist_Knockback = 0;
    bool is_chain = false;
};

// Runs one skill from its start to its end.
class PawnSkillActionState : public BattlePawnActionState {
protected:
    void Update() override;
    void Exit() override;
    // Starts the skill, or lets the character stand if `in_skill` is null.
    void StartSkill(skill::ActiveSkill* in_skill);
    // Updates the skill. False once the skill and its animation have ended.
    bool StepSkill();
    // Ends the skill without calling `attack_end_action`, for skills that aren't attacks.
    void ExitSkill();
    void AddResistKnockback(int in_value);
    // Switches the animator back to locomotion.
    void PlayLocomotion();

private:
    int add_resist_Knockback = 0;
};

class PawnSpecialSkillActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
};

// Performs a team attack, during which the character can't be damaged.
class PawnTeamAttackSkillActionState final : public PawnSkillActionState {
protected:
    void Enter() override;
    void Exit() override;
};

class PawnTrampleAttackState final : public PawnSkillActionState {
protected:
    void Enter() override;
};

// The character grabs an opponent, who is released if the grab is interrupted.
class PawnGrappleSkillActionState final : public PawnSkillActionState {
public:
    bool GuardEvent(int event) override;

protected:
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    void Miss(ClipPtr in_clip);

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
