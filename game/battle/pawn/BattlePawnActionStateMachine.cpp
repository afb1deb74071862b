/*
 * Drives a fighter frame by frame and switches it between field and battle. PlayableUpdate sets
 * the frame's two time steps, moves the inserted clip on and calls Update, which runs the current
 * state before the cooldowns, passive abilities, locomotion blend, blinking and battle component.
 * BattleStart and BattleEnd flip the shared `is_battle_` flag, which the locomotion blend, the
 * trample search and the foot planting read. The battle data may arrive after construction, so
 * these functions check `battle_action_data` before they use it.
 */
#include "game/battle/pawn/BattlePawnActionStateMachine.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffectAddLimit.h"
#include "game/battle/pawn/TrampleSearchCollider.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/skill/AvoidSkill.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/battle/skill/NormalAttackSkill.h"
#include "game/battle/skill/PassiveSkill.h"
#include "game/battle/ui/AttackSignUI.h"
#include "game/battle/ui/GuardGauge.h"

namespace solvane {

BattlePawnActionStateMachine::BattlePawnActionStateMachine(PawnObject& pawn)
    : PawnActionStateMachine(pawn), battle_compoment(&pawn.object().GetOrAdd<BattleComponent>()),
      owner_object_group(Battle::BattleUtility::GetObjectGroupType(pawn.object().tag)) {
    SetBattleActionData().Forget();
}

// Defined here, where the skill and collider classes that the header only forward-declares are
// complete.
BattlePawnActionStateMachine::~BattlePawnActionStateMachine() = default;

// Waits until the scene has loaded its battle data, and then sets `battle_action_data`.
Task<> BattlePawnActionStateMachine::SetBattleActionData() {
    auto data = [] {
        auto battle = BattleManager::instance();
        const bool isThere = battle && battle->battle_data_assessor;
        return isThere ? battle->battle_data_assessor->battle_action_data_obj : nullptr;
    };
    while (!data()) {
        co_await NextFrame();
        // Checked after each wait, before any member is set, because the character may be
        // destroyed while the data is still loading.
        if (IsDestroyed()) co_return;
    }
    // Nothing suspends between the loop's last check and this call, so the result isn't null and
    // the next line can use it.
    battle_action_data = data();
    context().SetFaceBlendTime(battle_action_data->facial_blend_time);
}

void BattlePawnActionStateMachine::BattleStart() {
    if (ability) ability->BattleStart();
    // A repeated call during a battle restarts only the passive abilities; the skills, the face
    // and the team attack count are set up once per battle.
    if (!is_battle_) {
        for (auto& level : sa_attack_skill_list)
            if (level) level->BattleStart();
        for (auto type : {SkillType::Grapple, SkillType::Trample, SkillType::Special})
            if (auto& skill = Slot(type)) skill->BattleStart();
        if (battle_action_data) ShowIdleFacial(battle_action_data->battle_facial_id);
        if (auto& parameter = battle_compoment->GetBattleParameter()) parameter->team_attack_count = 1;
    }
    is_battle_ = true;
    MeshAlphaChange(false);
}

// Unlike BattleStart, this runs in full on each call, even if no battle was on.
void BattlePawnActionStateMachine::BattleEnd() {
    is_battle_ = false;
    if (ability) ability->BattleEnd();
    for (auto& level : sa_attack_skill_list)
        if (level) level->BattleEnd();
    for (auto type : {SkillType::Grapple, SkillType::Trample, SkillType::Special})
        if (auto& skill = Slot(type)) skill->BattleEnd();
    if (battle_controller) battle_controller->TrampleEnable(false);
    MeshAlphaChange(false);
    if (battle_action_data) ShowIdleFacial(battle_action_data->field_facial_id);
    if (auto& parameter = battle_compoment->GetBattleParameter()) {
        parameter->team_attack_count = 0;
        parameter->status_effect_add_limit().ResetBattleLimitCount();
    }
    battle_compoment->safety_hp = 0;
}

// Updates in every frame

void BattlePawnActionStateMachine::PlayableUpdate(float in_delta_time) {
    delta_time_ = in_delta_time;
    // Clips and feet follow this slowed step, while cooldowns and blinking keep real time. With a
    // hit stop factor of 0.1, a frame of 0.02 s moves the clip by 0.002 s but cooldowns by the
    // full 0.02 s.
    delta_time_hit_stop_ = in_delta_time * context().GetHitStopVelue();
    insert_anim().Update(delta_time_hit_stop_);
    if (attack_sign_ui) attack_sign_ui->PlayableUpdate(delta_time_);
    alpha_time += in_delta_time;
    Update();
    // Outside a battle, the search runs only while the controller reports its Trample flag.
    const bool isSearching =
        is_battle_ || (battle_controller && battle_controller->IsAuthorityFlag(BattleController::Trample));
    if (isSearching && trample_search_collider) trample_search_collider->PlayableUpdate(in_delta_time);
    // Keep the feet in place during attacks, and also while charging a skill or standing idle in a battle.
    const bool isAttacking = current_skill || current_normal_attack_skill ||
                             current_action_state_id == ActionStateEventId::SASkill ||
                             (is_battle_ && current_action_state_id == ActionStateEventId::Idle);
    feet.Update(context(), isAttacking, delta_time_hit_stop_);
}

void BattlePawnActionStateMachine::Update() {
    StateMachine::Update();
    CoolTimeUpdate();
    AbilityUpdate();
    LocomotionUpdate();
    AlphaUpdate();
    BattleComponentUpdate();
}

void BattlePawnActionStateMachine::CoolTimeUpdate() {
    // Special has no countdown here, so adding a slot with a cooldown means adding its type to
    // this list.
    for (auto type : {SkillType::Grapple, SkillType::Trample, SkillType::Guard, SkillType::Escape})
        if (auto& skill = Slot(type)) skill->CoolTimeUpdate(delta_time_);
    if (guard_gauge) guard_gauge->PlayableUpdate(delta_time_);
    for (auto& level : sa_attack_skill_list)
        if (level) level->CoolTimeUpdate(delta_time_);
}

void BattlePawnActionStateMachine::AbilityUpdate() {
    if (!is_skill_init || !ability) return;
    // Checking and applying alternate, so a condition found in one frame takes effect in the next:
    // the first frame after the skills are ready checks, the second applies, the third checks
    // again.
    passive_skill_state_assignment = !passive_skill_state_assignment;
    if (!passive_skill_state_assignment) return ability->Assignment();
    if (auto battle = BattleManager::instance())
        ally_group_list = battle->GetGroupControllerList(owner_object_group);
    ability->Check();
    // Reset only after Check has read the data, so whatever is recorded during an applying frame
    // lasts until the next check.
    if (battle_controller) battle_controller->ResetOccurConditionDataForAbility();
}

void BattlePawnActionStateMachine::LocomotionUpdate() {
    // The share of the remaining distance covered in each call, not per second. When a battle
    // starts, the parameter goes 0, 0.2, 0.36, 0.488 and so on towards 1.
    constexpr float part = 0.2f;
    const float target = is_battle_ ? 1 : 0;
    battle_locomotion_param = glm::mix(battle_locomotion_param, target, part);
    SetAnimParameterFloat(AnimParameterKeyName::Battle, battle_locomotion_param);
}

void BattlePawnActionStateMachine::AlphaUpdate() {
    if (mesh_alpha_change && battle_action_data && !battle_compoment->damege_flag) {
        const float cycle = battle_action_data->alpha_curve.Length();
        // Wraps the time so that the curve repeats: with a cycle of 0.5 s, 0.6 becomes 0.1. The
        // test for a positive cycle keeps fmod from dividing by zero, which would give NaN.
        if (cycle > 0 && alpha_time > cycle) alpha_time = std::fmod(alpha_time, cycle);
        mesh_alpha = battle_action_data->alpha_curve.At(alpha_time);
        context().SetAlpha(mesh_alpha, true);
    } else if (mesh_alpha < 1) {
        mesh_alpha = 1;
        context().SetAlpha(1, true);
    }
}

void BattlePawnActionStateMachine::BattleComponentUpdate() {
    const auto& parameter = battle_compoment->GetBattleParameter();
    if (parameter) {
        battle_compoment->SuperArmorUpdate();
        battle_compoment->InvincibleParticleUpdate();
        if (!parameter->IsSwoon()) battle_compoment->SwoonHide();
    }
    // Without a parameter the factor is 1, which leaves the speed unchanged.
    move_speed_buff = parameter ? parameter->GetSpeedBuffValue() : 1;
}

// Functions that the action states use

void BattlePawnActionStateMachine::SetHitStop(const Curve& in_hit_stop) {
    // Starts at the full length because the time counts down: a curve of 0.3 s is read from 0.3
    // towards 0. A new hit stop replaces one that is still running.
    context().hit_stop_time = in_hit_stop.Length();
    context().hit_stop = in_hit_stop;
}

bool BattlePawnActionStateMachine::IsAnimEnd() {
    // The first call after a reset uses up the flag without asking the animator, so a state that
    // had already played to its end can't finish the new action at once.
    if (std::exchange(first_check, false)) return false;
    auto animator = context().GetAnimator();
    return is_anim_end = animator && animator->GetState().normalizedTime >= 1;
}

void BattlePawnActionStateMachine::RestAnimEndFlag() {
    is_anim_end = false;
    first_check = true;
}

void BattlePawnActionStateMachine::SetCurrentAttackAnimStateName(int index) {
    attack_anim_state_name = index == 0 ? "" : fmt::format("Attack_{}", index);
}

void BattlePawnActionStateMachine::NormalAttackFinish() {
    // Also drops a follow-up attack that was requested but not handled yet. `current_skill_index`
    // keeps its value.
    current_normal_attack_skill = nullptr;
    normal_attack = false;
}

void BattlePawnActionStateMachine::MeshAlphaChange(bool in_change) {
    mesh_alpha_change = in_change;
    // Turning blinking on only sets the flag, and AlphaUpdate then changes the opacity. Turning it
    // off restores the opacity at once, without waiting for the next update.
    if (in_change) return;
    mesh_alpha = 1;
    context().SetAlpha(1, true);
}

void BattlePawnActionStateMachine::AbilityRefreshBaseStatusEffectDic() {
    if (ability) ability->RefreshBaseStatusEffectDic();
}

void BattlePawnActionStateMachine::OnDestroy() {
    SkillDelete();
    // SkillDelete keeps the taunt, so its slot has to be emptied separately.
    single_skills[size_t(SkillType::Goad)] = nullptr;
    charge_particle_handle_list.clear();
    charge_complete_particle_handle_list.clear();
    cut_in_image_handle.Release();
    team_attack_cut_in_image_handle.Release();
    // The weapon is a scene object of its own, so it is removed explicitly, and the reference is
    // cleared before the base class cleans up.
    if (weapon) SceneObject::Remove(weapon.Get());
    weapon = nullptr;
    PawnActionStateMachine::OnDestroy();
}

}
