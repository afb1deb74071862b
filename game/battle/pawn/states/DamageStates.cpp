/*
 * Plays a character's reactions to hits, from a short flinch to a flight, a fall or a grapple.
 * Enter usually takes clips and direction from the state machine's `damage_action_data`, which a
 * later hit can overwrite; states that need their values for longer keep a copy. Flinch and swoon
 * return to idle, while the other reactions normally end in FallDown, whose state lets the
 * character lie and then get up. Whatever Enter changes on the character, such as knockback
 * resistance or the navigation agent, Exit must undo, because a state can also end early.
 */
#include "game/battle/pawn/states/DamageStates.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/CollateralBlownAwayCollider.h"

namespace solvane {

using enum ActionStateEventId;

// Added to the knockback resistance while nothing may push the character.
static constexpr int immovable = 9999;

void PawnDamageActionState::Enter() {
    BattlePawnActionState::Enter();
    machine().SetAnimParameterFloat("Speed", 0);
}

void PawnDamageActionState::Exit() {
    BattlePawnActionState::Exit();
    machine().RestAnimEndFlag();
}

// Only a negative `blend_in` is replaced by the common value. 0 is passed on and starts the clip
// without blending.
void PawnDamageActionState::PlayAnim(const ClipPtr& in_clip, Play in_play, Callback<> in_end) {
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    machine().insert_anim().AnimPlay(
        {.clip = in_clip,
         .blend_in_normalized_time =
             in_play.blend_in < 0 ? battle->GetDamageAnimBlendInNormalizedTime() : in_play.blend_in,
         .blend_out_normalized_time = in_play.blend_out,
         .blend_curve = battle->GetDamageAnimBlendCurve(),
         .loop = in_play.loop,
         .no_blend_out = in_play.hold,
         .end = std::move(in_end)});
}

// The next state reads its clips from the machine's `damage_action_data`, not from a copy kept by
// the current state. That is why PawnLauncherActionState::Land writes its copy back first.
void PawnDamageActionState::FallDown() {
    controller().SetDown(true);
    SendEvent(DownLoop);
}

// Flinch

void PawnFlinchActionState::Enter() {
    PawnDamageActionState::Enter();
    const skill::DamageActionData& hit = machine().damage_action_data;
    controller().PlayFacial(hit.damage_face_id, true, true, GetFacialBlendTime());
    PlayAnim(hit.damage_anim_st, {}, {this, [this] { SendIdle(); }});
    up_time = 0;
    Face(hit.rotation);
}

void PawnFlinchActionState::Update() {
    // Compares the time before this frame is added. With a move time of 0.25 and frames of 0.1
    // seconds, the character is pushed at 0, 0.1 and 0.2, so in three frames. `move` is applied
    // per frame and isn't scaled by the frame time here.
    const bool isPushed = up_time < machine().battle_action_data->flinch_knock_back_move_time;
    // End the flinch of a dead character as soon as the push has ended. SendIdle then lets the character
    // fall.
    if (!IsClipPlaying() || (!isPushed && IsDead())) return SendIdle();
    context().AddPosition(isPushed ? machine().damage_action_data.move : glm::vec3(0));
    up_time += machine().delta_time();
}

// Swoon

void PawnSwoonActionState::Enter() {
    PawnDamageActionState::Enter();
    StandStill();
    machine().SetAnimParameterFloat("VelocityZ", 0);
    Face(machine().damage_action_data.rotation);
    // Without an entry for Swoon, `attach_bone` keeps its value, which is the head at first.
    if (const auto& looks = machine().status_effect_data) {
        auto look = std::ranges::find(looks->data, StatusEffectType::Swoon, &StatusEffectDirectData::type);
        if (look != looks->data.end()) attach_bone = HumanBone(look->field_effect_attach_bone);
    }
    machine().SetAnimParameterBool("Swoon", true);
    machine().SetAnimParameterTrigger("SwoonTrigger");
    const BattleActionData& data = *machine().battle_action_data;
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    // The sound loops, so Exit must stop it with the same sheet and cue name.
    machine().PlaySE(attach_bone, {0, 0, 0}, battle->GetAcbFile(data.fear_se_asset_key), data.fear_cue_name,
                     data.fear_se_pitch, data.fear_se_volume, true);
}

void PawnSwoonActionState::Update() {
    // No clip or timer ends this state, only the end of the status effect or death.
    if (!parameter().IsSwoon() || IsDead()) SendIdle();
}

void PawnSwoonActionState::Exit() {
    PawnDamageActionState::Exit();
    machine().battle_compoment->SwoonHide();
    const BattleActionData& data = *machine().battle_action_data;
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    machine().StopSE(battle->GetAcbFile(data.fear_se_asset_key), data.fear_cue_name);
    // Clears the trigger in case the animator hasn't used it yet, so that the swaying can't begin
    // after the state has ended.
    machine().ResetAnimParameterTrigger("SwoonTrigger");
    machine().SetAnimParameterBool("Swoon", false);
}

// Blown away

void PawnBlownAwayActionState::Enter() {
    PawnDamageActionState::Enter();
    up_time = 0;
    damage_action_data = machine().damage_action_data;
    controller().PlayFacial(damage_action_data.damage_face_id, true, true, GetFacialBlendTime());
    // The start clip holds its last pose until its callback begins the loop. Without a loop, that
    // pose stays until Update lands the character. Without a start clip, the loop begins at once.
    if (damage_action_data.damage_anim_st)
        PlayAnim(damage_action_data.damage_anim_st, {.hold = true},
                 {this, [this] {
                      if (const ClipPtr& loop = damage_action_data.damage_anim_lp)
                          PlayAnim(loop, {.loop = true, .hold = true});
                  }});
    else
        PlayAnim(damage_action_data.damage_anim_lp, {.loop = true, .hold = true});
    is_move_time = true;
    Face(damage_action_data.rotation);
}

void PawnBlownAwayActionState::Update() {
    // The flight is over and the landing clip was started. Its callback normally calls FallDown;
    // this check does so if the clip has stopped playing.
    if (!is_move_time) {
        if (!IsClipPlaying()) FallDown();
        return;
    }
    if (up_time < machine().battle_action_data->blown_away_knock_move_time) {
        context().AddPosition(damage_action_data.move);
    } else {
        // Cleared first, so that the landing begins only once.
        is_move_time = false;
        context().AddPosition({0, 0, 0});
        if (damage_action_data.damage_anim_ed) {
            PlayAnim(damage_action_data.damage_anim_ed, {.blend_in = 0.1f, .loop = true, .hold = true},
                     {this, [this] { FallDown(); }});
        } else {
            // The flight clip may loop or hold its pose and wouldn't end by itself.
            machine().insert_anim().Cancel();
            FallDown();
        }
    }
    up_time += machine().delta_time();
}

// Returning true would refuse the event. This state refuses none and uses the call only to mark a
// character that dies in flight as down.
bool PawnBlownAwayActionState::GuardEvent(int event) {
    if (event == int(Dead) && battle_controller) battle_controller->SetDown(true);
    return false;
}

void PawnBlownAwayActionState::Exit() {
    PawnDamageActionState::Exit();
    // The collider must not stay active after the flight, however the flight ended.
    if (machine().collateral_blown_away) machine().collateral_blown_away->SetColliderActive(false);
    machine().battle_compoment->damege_flag = true;
    context().AddPosition({0, 0, 0});
}

// Hits that throw the character into the air or knock it down, but don't push it away

void PawnLauncherActionState::Enter() {
    PawnDamageActionState::Enter();
    const skill::DamageActionData& hit = damage_action_data = machine().damage_action_data;
    StandStill();
    controller().PlayFacial(hit.damage_face_id, true, true, GetFacialBlendTime());
    Face(hit.rotation);
    // FallDown is enough here, because the machine's data is still the same as the copy just made.
    if (!hit.damage_anim_st) return FallDown();
    // The last pose is held only if a clip for lying exists to follow it. Without one, the clip
    // blends out, and PawnDownLoopActionState shows the lying character through the animator's
    // bools.
    PlayAnim(hit.damage_anim_st, {.hold = bool(hit.down_anim_lp)}, {this, &PawnLauncherActionState::Land});
}

void PawnLauncherActionState::Update() {
    if (!IsClipPlaying()) Land();
}

void PawnLauncherActionState::Land() {
    // A hit during the fall may have replaced the machine's data, from which
    // PawnDownLoopActionState takes its clips.
    machine().damage_action_data = damage_action_data;
    FallDown();
}

void PawnBreakDownActionState::Exit() {
    PawnDamageActionState::Exit();
    // The clip's callback leads to Land. If it ran after this state had ended, it would send
    // DownLoop to a dead character.
    if (IsDead()) machine().insert_anim().ResetAnimEndCallBack();
}

// On the ground

void PawnDownLoopActionState::SetAnimDown(bool in_down) {
    machine().SetAnimParameterBool("Down", in_down);
    machine().SetAnimParameterBool("DownLoop", in_down);
}

void PawnDownLoopActionState::Enter() {
    PawnDamageActionState::Enter();
    const skill::DamageActionData& hit = machine().damage_action_data;
    controller().SetDown(true);
    // Added here and subtracted in Exit instead of being set, so that other changes in between
    // survive: 20 becomes 10019, a bonus of 5 makes it 10024, and Exit leaves 25.
    parameter().status.resist_knockback += immovable;
    up_time = 0;
    down_anim_lp = hit.down_anim_lp;
    down_anim_ed = hit.down_anim_ed;
    // Remembers that a clip for getting up exists, since `down_anim_ed` becomes null when that
    // clip starts. `is_insert` with a null `down_anim_ed` therefore means that the character is
    // getting up.
    is_insert = bool(down_anim_ed);
    if (hit.down_anim_lp && hit.down_anim_ed)
        PlayAnim(hit.down_anim_lp, {.blend_in = 0, .blend_out = 0.1f, .loop = true});
    else
        SetAnimDown(true);
    machine().MeshAlphaChange(false);
}

void PawnDownLoopActionState::Update() {
    const bool isGettingUp = is_insert && !down_anim_ed;
    if (IsDead()) {
        // The character is already partly up, so it is laid down again before it is treated as
        // dead.
        if (isGettingUp) PlayAnim(down_anim_lp, {.blend_in = 0.2f, .loop = true});
        return SendEvent(Dead);
    }
    context().AddPosition({0, 0, 0});
    // Lying time counts only until getting up begins. After that, `up_time` has another meaning,
    // explained by the value set below.
    if (!isGettingUp && up_time < machine().battle_action_data->down_loop_time) {
        up_time += machine().delta_time();
        return;
    }
    machine().MeshAlphaChange(false);
    // Without a clip, the animator gets the character up. `up_time` stays at its limit, so this
    // branch repeats in each frame until locomotion is reached.
    if (!is_insert) {
        SetAnimDown(false);
        machine().insert_anim().Cancel();
        if (machine().IsLocomotion()) SendEvent(Idle);
    } else if (const ClipPtr getUp = std::exchange(down_anim_ed, nullptr)) {
        PlayAnim(getUp, {.blend_in = 0.1f, .blend_out = 0.1f}, {this, [this] { SendEvent(Idle); }});
        // `up_time` now counts towards the end of the clip. A clip of 1.5 seconds starts at -1.5,
        // reaches 0 when it should be over, and passes 1 about 2.5 seconds after its start.
        up_time = -getUp->length;
    } else if ((up_time += machine().delta_time()) > 1) {
        // Don't wait any longer for the end of the clip `getUp`, which was due a second ago. Another clip has
        // probably replaced `getUp`, for example because the player has changed to this character.
        SendEvent(Idle);
    }
}

// True refuses an event. Only the two events that Update itself sends get through, so no new hit
// reaction can interrupt lying or getting up.
bool PawnDownLoopActionState::GuardEvent(int event) { return event != int(Idle) && event != int(Dead); }

void PawnDownLoopActionState::Exit() {
    PawnDamageActionState::Exit();
    parameter().status.resist_knockback -= immovable;
    // A dead character keeps lying, both in the animator and for the controller. A living one is
    // up again.
    SetAnimDown(IsDead());
    controller().SetDown(IsDead());
    machine().MeshAlphaChange(false);
    machine().battle_compoment->damege_flag = true;
    machine().battle_compoment->ResetNormalAttackDamageCount();
}

// Held by an opponent

void PawnGrappleDamageActionState::Enter() {
    PawnDamageActionState::Enter();
    skill::DamageActionData& hit = machine().damage_action_data;
    context().SetEnabledNavAgent(false);
    is_anim_end = false;
    current_time = damage_action_time = 0;
    machine().MeshAlphaChange(false);
    machine().battle_compoment->damege_flag = false;
    // Times are taken out of the shared list one by one. With 0.5 and 1.2, the first damage waits
    // for 0.5 and the second for 1.2. With an empty list, the time stays 0 and damage is dealt
    // once, in the first update that reaches it.
    if (!hit.damage_time.empty()) {
        damage_action_time = hit.damage_time.front();
        hit.damage_time.pop_front();
    }
    parameter().status.resist_knockback += immovable;
    controller().PlayFacial(hit.damage_face_id, true, true, GetFacialBlendTime());
    // A time of 0 leaves `throw_tech` null, so GuardEvent refuses ThrowTech from the start.
    const bool canEscape = hit.throw_tech_setting && hit.throw_tech_setting->time > 0;
    throw_tech = canEscape ? hit.throw_tech_setting : nullptr;
    PlayAnim(hit.damage_anim_st, {.blend_in = 0, .blend_out = 0.01f, .hold = true},
             {this, &PawnGrappleDamageActionState::AnimEnd});
}

void PawnGrappleDamageActionState::Update() {
    if (!IsClipPlaying()) return AnimEnd();
    skill::DamageActionData& hit = machine().damage_action_data;
    if (throw_tech && current_time >= throw_tech->time) CloseThrowTech();
    // Deals damage at most once per frame. If two times are due together, the second follows in
    // the next frame.
    if (current_time >= damage_action_time && controller().Damage) {
        machine().battle_compoment->damege_flag = true;
        // Calls a copy, so that the callback stays alive even if the call changes the controller's
        // `Damage`.
        const Callback<> damage = controller().Damage;
        damage();
        if (hit.damage_time.empty()) {
            // All times are used up. Without this, the last time would still be due and damage
            // would repeat in each frame.
            controller().Damage = nullptr;
        } else {
            damage_action_time = hit.damage_time.front();
            hit.damage_time.pop_front();
        }
    }
    current_time += machine().delta_time_hit_stop();
}

// Ends the time in which the character can free itself.
void PawnGrappleDamageActionState::CloseThrowTech() {
    // The member is cleared before the call, so `defender_action` runs only once although both
    // Update and Exit can come here.
    if (const auto closed = std::exchange(throw_tech, nullptr)) closed->defender_action();
}

void PawnGrappleDamageActionState::AnimEnd() {
    // Works on a copy. Without a start clip, PawnBlownAwayActionState goes straight to its flight
    // loop, as the grapple's clip has already shown the throw.
    skill::DamageActionData flight = machine().damage_action_data;
    flight.damage_anim_st = nullptr;
    flight.throw_tech_setting = nullptr;
    const bool isThrown = flight.reaction == AttackColliderParameter::Category::BlownAway;
    // If the controller doesn't accept the flight, the character falls down on the spot like one
    // that wasn't thrown.
    if (isThrown && controller().BlownAway(flight, false))
        return controller().AddCollateralBlownAway(flight.attack_parameter, flight);
    // Must be set before FallDown: Exit would otherwise remove the down mark and switch the
    // animator to locomotion.
    is_anim_end = true;
    FallDown();
}

// BlownAway and DownLoop must pass because AnimEnd leads to them. ThrowTech passes only while
// `throw_tech` is set, and events not named here, such as other hit reactions, are refused.
bool PawnGrappleDamageActionState::GuardEvent(int event) {
    switch (ActionStateEventId(event)) {
    case Idle:
    case BlownAway:
    case DownLoop:
    case Dead:
        return false;
    case ThrowTech:
        return !throw_tech;
    default:
        return true;
    }
}

void PawnGrappleDamageActionState::Exit() {
    PawnDamageActionState::Exit();
    context().SetEnabledNavAgent(true);
    parameter().status.resist_knockback -= immovable;
    machine().MeshAlphaChange(false);
    machine().battle_compoment->damege_flag = true;
    // The character left the grapple without falling down here, for example by freeing itself or
    // being thrown, so it must not count as lying.
    if (!is_anim_end) {
        controller().SetDown(false);
        if (auto animator = context().GetAnimator()) animator->Play("Locomotion");
    }
    // If the state ends while the character could still free itself, `defender_action` runs now.
    CloseThrowTech();
}

}
