/*
 * Runs the defensive actions: guarding, the stagger after a broken guard, dodging and escaping
 * from a grapple. Guarding and dodging drive their skill objects with Enter, Update and Exit,
 * while the other two states follow a clip or timers. All but the escape work with the guard gauge
 * or its display: guarding sends GuardBreak once the gauge is empty, and a dodge pays its cost
 * from the same gauge. A dodge returns to guarding if the button is still held. Flags and
 * callbacks placed on the machine in Enter are taken back in Exit.
 */
#include "game/battle/pawn/states/GuardStates.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/AvoidSkill.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

using GuardStatusType = BattleParameter::GuardStatusType;

// Does nothing for a pawn without an animator.
static void CrossFade(PawnObject& pawn, std::string_view state, float seconds) {
    if (auto animator = pawn.GetAnimator()) animator->CrossFade(state, seconds);
}

// Guard

void PawnGuardActionState::Enter() {
    BattlePawnActionState::Enter();
    skill::GuardSkill* guard = machine().guard_skill();
    // Exit still runs after this early return, so it has to cope with a missing guard skill as
    // well.
    if (!guard) return SendIdle();
    controller().SetFlickCheck(true, true);
    machine().insert_anim().Cancel();
    machine().SetAnimParameterFloat("Speed", 0);
    machine().SetAnimParameterTrigger("GuardTrigger");
    machine().SetAnimParameterBool("Guard", true);
    machine().battle_compoment->guard_hit_se_id = guard->guard_hit_se_id;
    CrossFade(context(), "guard_st", 0.1f);
    // Counterpart of SetGaardGaugeHealAction in Exit: healing is set up when a guard ends and
    // cleared when the next one starts.
    guard->ClearGaardGaugeHealAction();
    guard->Enter();
    parameter().guard_status_type = GuardStatusType::Guard;
    parameter().is_guard = true;
    if (auto& gauge = machine().guard_gauge) {
        gauge->SetEnabled(true);
        gauge->PlayGuardAnim();
    }
    machine().OverrideRotationSpeed(machine().battle_action_data->guard_rotaion_speed);
    // Bound to this state object, so Exit must clear it; otherwise a later hit would turn the
    // character from outside the guard.
    machine().guard_damage_assist_rotation_action = {this, &PawnGuardActionState::AssistRotation};
    if (auto battle = BattleManager::instance()) battle->AddGuardReport(machine().owner_object_group);
}

void PawnGuardActionState::Update() {
    skill::GuardSkill* guard = machine().guard_skill();
    // An empty gauge is tested first, so it breaks the guard even if the button has just been
    // released.
    if (parameter().current_guard_gauge <= 0) {
        machine().attack_end_action();
        SendEvent(ActionStateEventId::GuardBreak);
    } else if (!guard || IsDead() || (guard->IsEnd() && !controller().is_guard_pressed)) {
        machine().attack_end_action();
        SendIdle();
    } else {
        Turn();
        current_assist_rotaion_time -= machine().delta_time();
        guard->Update(machine().delta_time());
    }
}

void PawnGuardActionState::Turn() {
    const float speed = machine().battle_action_data->guard_rotaion_speed;
    if (speed != 0 && machine().input != glm::vec3(0)) {
        // Finds the angle between facing and movement, and gives it a sign from the cross product
        // on the ground plane. Facing (0, 0, 1) and moving along (1, 0, 0) gives 1, so the angle
        // stays positive; moving along (-1, 0, 0) makes it negative.
        const glm::vec3 velocity = controller().GetVelocity(), forward = context().transform().Forward();
        float angle = Battle::BattleUtility::Angle(forward, velocity);
        if (forward.z * velocity.x - forward.x * velocity.z < 0) angle = -angle;
        const float step = machine().delta_time();
        // The remainder picks the shorter way round the circle, and the clamp limits the change to
        // the frame time. From 0 towards 90 with a frame of 0.02 s, `low_angle` becomes 0.02.
        low_angle += std::clamp(std::remainder(angle - low_angle, 360.0f), -step, step);
        context().RotateToVelocityDirection(velocity);
    } else {
        // Without input, or with a turning speed of 0, the value drops to 0 at once instead of
        // easing back.
        low_angle = 0;
    }
    machine().SetAnimParameterFloat("VelocityZ", low_angle);
    machine().OverrideRotationSpeed(speed);
}

void PawnGuardActionState::AssistRotation(glm::quat in_rotation) {
    // Steering wins over the assist. After an assisted turn, further hits are ignored until Update
    // has counted the wait down: with a wait of 0.5 s, a hit 0.3 s later doesn't turn the
    // character.
    if (machine().input != glm::vec3(0) || current_assist_rotaion_time > 0) return;
    Face(in_rotation);
    current_assist_rotaion_time = machine().battle_action_data->guard_assist_rotaion_time;
}

// Only records the request for Exit and lets it through.
bool PawnGuardActionState::GuardEvent(int event) {
    is_next_state = ActionStateEventId(event);
    return false;
}

void PawnGuardActionState::Exit() {
    BattlePawnActionState::Exit();
    // End the pose, except for a dodge: the guard may continue after it.
    if (is_next_state != ActionStateEventId::Avoid) {
        machine().SetAnimParameterBool("Guard", false);
        CrossFade(context(), "Locomotion", 0.1f);
    }
    machine().guard_damage_assist_rotation_action = nullptr;
    parameter().is_guard = false;
    controller().SetFlickCheck(false, true);
    skill::GuardSkill* guard = machine().guard_skill();
    if (!guard) return;
    // The argument tells the skill whether the gauge was used up.
    guard->SetGaardGaugeHealAction(parameter().current_guard_gauge <= 0);
    // Reads the guard's cool time ratio before guard->Exit() runs.
    SetStatus();
    guard->Exit();
}

// Chooses the status that the guard leaves behind. A break sets the skill condition and keeps the
// status; an empty gauge gives Reset. Otherwise the cool time decides: a ratio of 0.4 gives Reset
// with its animation, while 0 or 1 gives None and turns the gauge display off.
void PawnGuardActionState::SetStatus() {
    GuardStatusType& status = parameter().guard_status_type;
    const float wait = controller().GetSkillCoolTimeRatio(SkillType::Guard);
    if (machine().battle_compoment->IsGuardBreak()) {
        controller().SetOccurConditionData(skill::SkillEffectCondition::GuardBreak, 1);
    } else if (parameter().current_guard_gauge <= 0) {
        status = GuardStatusType::Reset;
    } else if (wait > 0 && wait < 1) {
        status = GuardStatusType::Reset;
        if (machine().guard_gauge) machine().guard_gauge->PlayGuardResetAnim();
    } else {
        status = GuardStatusType::None;
        if (machine().guard_gauge) machine().guard_gauge->SetEnabled(false);
    }
}

// Guard break

void PawnGuardBreakActionState::Enter() {
    BattlePawnActionState::Enter();
    const BattleActionData& data = *machine().battle_action_data;
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    const auto& hit = machine().hit_guard_break_data;
    controller().SendGuardBreak(hit);
    StandStill();
    machine().battle_compoment->PlayGuardBreakPartice();
    up_time = 0;
    knock_back_move_time = data.flinch_knock_back_move_time;
    knock_back_velocity = {0, 0, 0};
    // A break may come without hit data; the character then staggers on the spot, with no
    // knockback, facial or camera shake.
    if (hit) {
        controller().PlayFacial(hit->damage_facial_id, false, true, GetFacialBlendTime());
        knock_back_velocity = context().transform().Forward() * -hit->guard_break_knockback_power;
        Face(hit->rotation);
        const auto shake = battle->GetBattleCameraShakeSettingData(hit->camera_shake_setting_id);
        // Needs both a shake setting for this hit and a player camera.
        if (const auto camera = PlayerCamera(); shake && camera) camera->StartCameraShake(*shake);
    }
    controller().SetOccurConditionData(skill::SkillEffectCondition::GuardBreak, 1);
    if (auto* guard = machine().guard_skill()) guard->AddGuardBreakStatusEffect();
    if (machine().guard_gauge) machine().guard_gauge->PlayGuardBreakAnim();
    machine().PlaySE(data.guard_break_bone, {0, 0, 0}, battle->GetAcbFile(data.guard_break_se_asset_key),
                     data.guard_break_cue_name, data.guard_break_se_pitch, data.guard_break_se_volume);
    // Only the first entry of the list is played. An empty list passes a null clip.
    const auto clips = battle->GetDamageAnimList(data.guard_break_anim_id);
    machine().insert_anim().AnimPlay(
        {.clip = clips.empty() ? nullptr : battle->GetAnimClip(clips.front().damage_anim_name_st),
         .blend_in_normalized_time = battle->GetDamageAnimBlendInNormalizedTime(),
         .blend_out_normalized_time = battle->GetDamageAnimBlendOutNormalizedTime(),
         .blend_out_time = battle->GetDamageAnimBlendOutTime(),
         .blend_curve = battle->GetDamageAnimBlendCurve(),
         .end = {this, [this] { SendIdle(); }}});
}

void PawnGuardBreakActionState::Update() {
    // Backs up the clip's end callback: the state also ends if the clip stops in some other way.
    if (!IsClipPlaying()) return SendIdle();
    // The slide covers the first `knock_back_move_time` seconds; after that a zero velocity holds
    // the character in place while the clip goes on.
    context().AddPosition(up_time < knock_back_move_time ? knock_back_velocity : glm::vec3(0));
    // Measured in hit stop time, unlike the timers of the other states here.
    up_time += machine().delta_time_hit_stop();
}

void PawnGuardBreakActionState::Exit() {
    BattlePawnActionState::Exit();
    // Cleared so that a later break without a hit doesn't reuse this one's knockback.
    machine().hit_guard_break_data = {};
    machine().RestAnimEndFlag();
}

// Avoiding (dodging)

void PawnAvoidActionState::Enter() {
    BattlePawnActionState::Enter();
    skill::AvoidSkill* avoid = machine().avoid_skill();
    if (!avoid) return SendIdle();
    float& gauge = parameter().current_guard_gauge;
    // The cost can't push the gauge below 0: with 30 left and a cost of 50, the result is 0 and
    // the dodge still happens.
    gauge = std::clamp(gauge - parameter().GetStepGuardGaugeCostBuffContainValue(), 0.0f,
                       parameter().GetMaxGuardGaugeBuffContainValue());
    // The dodge has used some of the gauge, so it no longer counts as idle. Other statuses are
    // kept.
    if (parameter().guard_status_type == GuardStatusType::None)
        parameter().guard_status_type = GuardStatusType::Reset;
    machine().insert_anim().Cancel();
    // Keeps the facing fixed during the step; Exit allows turning again.
    context().is_rotation = false;
    // `avoid_vector` is relative to the character. The skill gets it turned into world space,
    // while the animator takes the local x and z to choose the step animation.
    avoid->SetVector(context().transform().Rotation() * machine().avoid_vector);
    avoid->Enter();
    machine().SetAnimParameterFloat("StepX", machine().avoid_vector.x);
    machine().SetAnimParameterFloat("StepY", machine().avoid_vector.z);
    machine().SetAnimParameterTrigger("Avoid");
    CrossFade(context(), "Avoid", 0.01f);
}

void PawnAvoidActionState::Update() {
    skill::AvoidSkill* avoid = machine().avoid_skill();
    if (avoid && !avoid->IsEnd()) return avoid->Update(machine().delta_time());
    // The skill is over or missing. A button still held leads back into the guard, unless the
    // character has died.
    if (controller().is_guard_pressed && !IsDead())
        SendEvent(ActionStateEventId::Guard);
    else
        SendIdle();
}

void PawnAvoidActionState::Exit() {
    BattlePawnActionState::Exit();
    CrossFade(context(), "Locomotion", 0.3f);
    // Restores the default direction. If nothing sets another, the next dodge gives StepX 0 and
    // StepY -1.
    machine().avoid_vector = {0, 0, -1};
    machine().ResetAnimParameterTrigger("Avoid");
    context().is_rotation = true;
    if (auto* avoid = machine().avoid_skill()) avoid->Exit();
}

// Throw tech: the character escapes from a grapple

void PawnThrowTechActionState::Enter() {
    BattlePawnActionState::Enter();
    const auto setting = machine().damage_action_data.throw_tech_setting;
    if (!setting) return SendIdle();
    throw_tech_anim_time = setting->throw_tech_anim_time;
    knock_back_move_time = setting->knock_back_time;
    // Each fighter slides against its own facing, so two that face each other move apart.
    knock_back_velocity = context().transform().Forward() * -setting->knock_back_speed;
    attacker = setting->attacker;
    if (attacker) attacker_knock_back_velocity = attacker->transform().Forward() * -setting->knock_back_speed;
    setting->attacker_action();
    setting->defender_action();
    controller().PlayFacial(machine().damage_action_data.damage_face_id, false, true, GetFacialBlendTime());
    if (setting->damage_anim_st) {
        machine().insert_anim().AnimPlay(
            {.clip = setting->damage_anim_st,
             .blend_out_normalized_time = 0.01f,
             .end = {this, [this, next = setting->damage_anim_ed] {
                         if (next)
                             machine().insert_anim().AnimPlay(
                                 {.clip = next, .blend_out_normalized_time = 0.01f});
                     }}});
    } else {
        // Without a start clip, the guard pose stands in, with no blend.
        machine().insert_anim().Cancel();
        CrossFade(context(), "guard_st", 0);
    }
    machine().battle_compoment->damege_flag = false;
}

void PawnThrowTechActionState::Update() {
    // This timer alone ends the state. The slide has its own timer and may stop earlier.
    if (throw_tech_anim_time <= 0) {
        machine().insert_anim().Cancel();
        CrossFade(context(), "Locomotion", 0.1f);
        return SendIdle();
    }
    const bool isSliding = knock_back_move_time > 0;
    context().AddPosition(isSliding ? knock_back_velocity : glm::vec3(0));
    // The attacker is moved from here too, and also gets a zero velocity once the slide is over.
    if (attacker) attacker->AddPosition(isSliding ? attacker_knock_back_velocity : glm::vec3(0));
    throw_tech_anim_time -= machine().delta_time();
    knock_back_move_time -= machine().delta_time();
}

void PawnThrowTechActionState::Exit() {
    // Set again however the state ends, including the early return in Enter.
    machine().battle_compoment->damege_flag = true;
    BattlePawnActionState::Exit();
}

}
