/*
 * Runs the attack states of a character: the chain of normal attacks, and the states that each
 * play one active skill. The chain state restarts itself through Exit and Enter for each further
 * attack, and `is_next_attack` tells Exit whether the chain goes on. The skill states share
 * StartSkill, StepSkill and ExitSkill, which work on the machine's `current_skill`. Each state
 * records the knockback resistance that it adds, so that leaving it takes away the same amount.
 */
#include "game/battle/pawn/states/AttackStates.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/skill/NormalAttackSkill.h"
#include "game/battle/skill/SkillUtility.h"

namespace solvane {

// Chain of normal attacks

void PawnAttackActionState::Enter() {
    BattlePawnActionState::Enter();
    is_next_attack = false;
    // A dead character doesn't attack. The next call of Update starts the death animation.
    if (IsDead()) return;
    machine().normal_attack = false;
    skill::NormalAttackSkill* attack = NextAttack();
    if (!attack) return SendIdle();
    // Enter runs again for every attack of the chain, but the resistance is added only for the
    // first one. Exit takes it away when the chain ends.
    if (!is_chain) {
        is_chain = true;
        add_resist_Knockback = attack->skill_parameter().skill_master_data->resist_knock_back;
        parameter().status.resist_knockback += add_resist_Knockback;
    }
    machine().current_normal_attack_skill = attack;
    // NextAttack has already advanced AttackCount, so the first attack of the chain has the index
    // 1.
    machine().current_skill_index = AttackCount;
    LookAtTarget();
    machine().SetAnimParameterFloat("Speed", 0);
    attack->Enter();
}

// With three attacks in the list, three calls return them in order and leave AttackCount at 3. The
// fourth call starts over at 0: it returns the first attack again if the chain loops, and
// otherwise null, which makes Enter go to idle.
skill::NormalAttackSkill* PawnAttackActionState::NextAttack() {
    const auto& chain = machine().normal_attack_skill_list;
    if (size_t(AttackCount) >= chain.size()) {
        AttackCount = 0;
        machine().current_skill_index = -1;
        if (chain.empty() || !machine().is_normal_attack_loop) return nullptr;
    }
    return static_cast<skill::NormalAttackSkill*>(chain[size_t(AttackCount++)].Get());
}

void PawnAttackActionState::LookAtTarget() {
    if (!battle_controller) return;
    if (const auto target = ChooseTarget())
        context().RotateToVelocityDirection(target->transform().Position() -
                                            context().transform().Position());
}

// Returns a living opponent within the search angle. If there is none, returns an opponent in any other
// direction during a battle, and null outside of battles.
Ref<FieldObject> PawnAttackActionState::ChooseTarget() {
    const Ref<FieldObject> target = battle_controller->GetTargetObj();
    const auto pawn = target.As<PawnObject>();
    const auto fighter = pawn ? pawn->GetController<BattleController>() : nullptr;
    // A target without a BattleController can't be dead, so being within the angle is enough for
    // it.
    if (battle_controller->IsTargetAngle() && (!fighter || Battle::BattleUtility::IsAlive(*fighter)))
        return target;
    const auto find = [this](float angle) {
        return Battle::BattleUtility::GetLookAtEnemyPawn(
            machine().owner_object_group, context(), battle_controller->GetSearchDeistance(), angle, false);
    };
    const auto seen = find(battle_controller->GetSearchAngle());
    return seen || !battle_controller->IsBattle() ? seen : find(180);
}

void PawnAttackActionState::Update() {
    if (IsDead()) return SendIdle();
    const Ref<skill::NormalAttackSkill> attack = machine().current_normal_attack_skill;
    if (!attack) return SendIdle();
    if (attack->next_attack && attack->IsMinimumGuaranteeTime()) {
        // This must be set before Exit, which then leaves AttackCount, `is_chain` and the added
        // resistance alone. Enter clears it again, so the following Exit ends the chain unless
        // another attack was requested.
        is_next_attack = true;
        Exit();
        Enter();
    } else if (attack->IsEnd() && IsAnimOver()) {
        SendIdle();
    } else {
        attack->Update(machine().delta_time());
    }
}

void PawnAttackActionState::Exit() {
    BattlePawnActionState::Exit();
    machine().battle_anim_end = nullptr;
    if (machine().current_normal_attack_skill) machine().current_normal_attack_skill->Exit();
    machine().NormalAttackFinish();
    if (is_next_attack) return machine().next_normal_attack_action();
    // The exchange leaves 0 behind, so another Exit subtracts nothing. The same holds if Enter
    // returned early and never added any resistance.
    parameter().status.resist_knockback -= std::exchange(add_resist_Knockback, 0);
    is_chain = false;
    AttackCount = 0;
    machine().current_skill_index = -1;
    machine().attack_end_action();
}

// PawnSkillActionState and its subclasses

void PawnSkillActionState::StartSkill(skill::ActiveSkill* in_skill) {
    machine().current_skill = in_skill;
    if (!in_skill) return SendIdle();
    // Skill objects are used repeatedly. Without the reset, StepSkill could take the end of the
    // previous use for the end of this one.
    in_skill->ResetSkillEndFlag();
    in_skill->Enter();
}

// Returns false once there is nothing left to play. A skill that has ended is still updated until
// its animation is over, too.
bool PawnSkillActionState::StepSkill() {
    const Ref<skill::ActiveSkill> skill = machine().current_skill;
    if (!skill || (skill->IsEnd() && IsAnimOver())) return false;
    skill->Update(machine().delta_time());
    return true;
}

void PawnSkillActionState::Update() {
    if (Die() || StepSkill()) return;
    PlayLocomotion();
    SendIdle();
}

void PawnSkillActionState::Exit() {
    ExitSkill();
    machine().attack_end_action();
}

void PawnSkillActionState::ExitSkill() {
    BattlePawnActionState::Exit();
    parameter().status.resist_knockback -= std::exchange(add_resist_Knockback, 0);
    machine().battle_anim_end = nullptr;
    machine().attack_anim_state_name.clear();
    // `current_skill` is cleared before the skill's Exit runs, so code called from there no longer
    // finds a current skill.
    if (const auto skill = std::exchange(machine().current_skill, nullptr)) skill->Exit();
}

// Keeps a running sum: after calls with 10 and 20, ExitSkill subtracts 30.
void PawnSkillActionState::AddResistKnockback(int in_value) {
    add_resist_Knockback += in_value;
    parameter().status.resist_knockback += in_value;
}

void PawnSkillActionState::PlayLocomotion() {
    if (auto animator = context().GetAnimator()) animator->Play("Locomotion");
    machine().SetAnimParameterFloat("Speed", 0);
}

void PawnSpecialSkillActionState::Enter() {
    PawnSkillActionState::Enter();
    machine().insert_anim().Cancel();
    PlayLocomotion();
    parameter().special_gauge = 0;
    machine().current_skill_index = 2;
    StartSkill(machine().special_attack_skill());
}

void PawnTeamAttackSkillActionState::Enter() {
    PawnSkillActionState::Enter();
    machine().battle_compoment->system_invincible_flag = true;
    parameter().team_attack_count = 0;
    StartSkill(machine().team_attack_skill());
    context().SetAlpha(1, true);
    context().object().SetActive(true);
    if (auto animator = context().GetAnimator()) animator->Evaluate(0);
}

void PawnTeamAttackSkillActionState::Exit() {
    machine().battle_compoment->system_invincible_flag = false;
    // This runs before the base class's Exit, while `current_skill` is still set.
    machine().team_attack_end_action();
    PawnSkillActionState::Exit();
}

void PawnTrampleAttackState::Enter() {
    PawnSkillActionState::Enter();
    PlayLocomotion();
    StartSkill(machine().trample_attack_skill());
}

void PawnGrappleSkillActionState::Enter() {
    PawnSkillActionState::Enter();
    is_grapple_cancel = false;
    machine().SetAnimParameterFloat("Speed", 0);
    skill::ActiveSkill* grapple = machine().grapple_attack_skill();
    if (grapple) AddResistKnockback(grapple->skill_parameter().skill_master_data->resist_knock_back);
    // Set before StartSkill, so that the skill can already report a miss while it starts.
    machine().attack_cancel_action = {this, &PawnGrappleSkillActionState::Miss};
    StartSkill(grapple);
}

// Plays the clip for a grab that has missed, or from which the opponent has escaped.
void PawnGrappleSkillActionState::Miss(ClipPtr in_clip) {
    // Cleared first, so that Miss runs at most once for each grab.
    machine().attack_cancel_action = nullptr;
    anim_end = false;
    machine().insert_anim().AnimPlay({.clip = std::move(in_clip),
                                      .blend_out_normalized_time = 0.1f,
                                      .end = {this, [this] { anim_end = true; }}});
}

void PawnGrappleSkillActionState::Update() {
    if (Die()) return;
    const Ref<skill::ActiveSkill> skill = machine().current_skill;
    if (skill && !skill->IsEnd()) return skill->Update(machine().delta_time());
    // The grab is complete, so leaving the state from now on must not count as an interruption. If
    // there is no skill at all, the state ends without waiting for an animation.
    is_grapple_cancel = false;
    if (!IsAnimOver() && skill) return;
    machine().battle_compoment->damege_flag = true;
    SendIdle();
}

// Notes that something other than the return to idle is interrupting the grab. Exit then tells the
// skill through GrappleDamageCancel.
bool PawnGrappleSkillActionState::GuardEvent(int event) {
    if (event != int(ActionStateEventId::Idle)) is_grapple_cancel = true;
    return false;
}

void PawnGrappleSkillActionState::Exit() {
    machine().attack_cancel_action = nullptr;
    // This has to come before the base class's Exit, which clears `current_skill`.
    if (is_grapple_cancel && machine().current_skill) machine().current_skill->GrappleDamageCancel();
    PawnSkillActionState::Exit();
}

void PawnAngerActionState::Enter() {
    PawnSkillActionState::Enter();
    skill::AngerSkill* anger = machine().anger_skill();
    if (anger) {
        BattleComponent& component = *machine().battle_compoment;
        // StatusEffect::OccurCheck ends effects with the condition Anger while its value is below
        // 1, so the value is set before the skill starts.
        battle_controller->SetOccurConditionData(skill::SkillEffectCondition::Anger, 1);
        // The anger time is added to the cooldown: with a cooldown of 20 and an anger time of 10,
        // this stores 30.
        component.anger_current_time = component.GetAngerCheckCoolTime() + anger->GetAngerTime();
    }
    StartSkill(anger);
}

void PawnGordActionState::Enter() {
    PawnSkillActionState::Enter();
    // Comes before StartSkill, because afterwards it would replace a clip that the skill has just
    // started.
    PlayLocomotion();
    StartSkill(machine().goad_skill());
}

}
