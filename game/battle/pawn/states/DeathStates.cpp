/*
 * Runs a character's death and revival, the swap of the party member in play, and an enemy's move
 * to its next HP gauge. Typically Enter sets a state up, Update waits for a timer, an animation or
 * a skill and then sends the next event, and Exit restores shared flags. PawnDeadStartActionState
 * hands over to PawnDeadActionState with the Dead event, and both record the requested event in
 * GuardEvent so that Exit knows what follows. The swap and gauge states run their skill through
 * PawnSkillActionState.
 */
#include "game/battle/pawn/states/DeathStates.h"

#include "engine/physics/Physics.h"
#include "game/battle/control/AllyNPCContoroller.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static void PlayState(PawnObject& pawn, std::string_view state) {
    if (auto animator = pawn.GetAnimator()) animator->Play(state);
}

// Death

void PawnDeadStartActionState::Enter() {
    BattlePawnActionState::Enter();
    // An end callback may send idle, as the one from PawnGuardBreakActionState does. Left in
    // place, it could pull the dying character out of this state.
    machine().insert_anim().ResetAnimEndCallBack();
    StandStill();
    if (machine().check_voice_play) controller().PlayVoice(BattleReactionVoiceType::Dead);
    machine().SetAnimParameterTrigger("Dead");
    machine().SetAnimParameterBool("DownLoop", true);
}

void PawnDeadStartActionState::Update() {
    auto animator = context().GetAnimator();
    // Without an animator, "DownLoop" would never be reached, so the state moves on at once.
    if (!animator || animator->GetState().name == "DownLoop") SendEvent(ActionStateEventId::Dead);
    context().AddPosition({0, 0, 0});
}

// Runs before Exit and only records the request; returning false lets the event through.
bool PawnDeadStartActionState::GuardEvent(int event) {
    next_state_id = ActionStateEventId(event);
    return false;
}

void PawnDeadStartActionState::Exit() {
    BattlePawnActionState::Exit();
    // Lying follows the fall without a break, so the pose is kept for Dead. Other events cut the
    // fall short and need the standing animation.
    if (next_state_id != ActionStateEventId::Dead) PlayState(context(), "Locomotion");
    // A trigger that no transition has consumed stays set and could start the fall again later.
    machine().ResetAnimParameterTrigger("Dead");
}

void PawnDeadActionState::Enter() {
    BattlePawnActionState::Enter();
    dead_action = true;
    delay_time = 2;
    machine().insert_anim().ResetAnimEndCallBack();
    if (machine().battle_action_data)
        controller().PlayFacial(machine().battle_action_data->dead_facial_id, true, true,
                                GetFacialBlendTime());
}

// Counts down two seconds, then waits for the death voice to finish. The collider goes off as soon
// as the time is up, even if the voice is still playing.
void PawnDeadActionState::Update() {
    context().AddPosition({0, 0, 0});
    delay_time -= machine().delta_time();
    if (delay_time > 0 || !dead_action) return;
    if (context().capsule_collider) context().capsule_collider->SetEnabled(false);
    if (machine().IsPlayVoice(BattleReactionVoiceType::Dead)) return;
    // Cleared before the call, so that the callback runs once per Enter. The local copy stays
    // valid if the callback replaces `dead_anim_end_action`.
    dead_action = false;
    const Callback<> end = machine().dead_anim_end_action;
    end();
}

bool PawnDeadActionState::GuardEvent(int event) {
    next_state_id = ActionStateEventId(event);
    return false;
}

void PawnDeadActionState::Exit() {
    BattlePawnActionState::Exit();
    // A repeated Dead event keeps the lying pose. Revival clears the flags but doesn't force
    // "Locomotion", because PawnRevivalActionState handles getting up.
    if (next_state_id == ActionStateEventId::Dead) return;
    machine().SetAnimParameterBool("Down", false);
    machine().SetAnimParameterBool("DownLoop", false);
    if (next_state_id != ActionStateEventId::Revival) PlayState(context(), "Locomotion");
}

// Revival

void PawnRevivalActionState::Enter() {
    BattlePawnActionState::Enter();
    interval = 0.5f;
    parameter().SetCurrentHp(parameter().GetMaxHpBuffContainValue());
    machine().battle_compoment->damege_flag = false;
    // Undoes the switch-off in PawnDeadActionState::Update.
    if (context().capsule_collider) context().capsule_collider->SetEnabled(true);
    if (machine().IsInsertAnimPlay()) {
        machine().insert_anim().Cancel();
        PlayState(context(), "getup_A");
    }
    machine().SetAnimParameterBool("Down", false);
    machine().SetAnimParameterBool("DownLoop", false);
}

void PawnRevivalActionState::Update() {
    // Tested before the subtraction: with frames of 0.25 s, two frames use up the 0.5 s and the
    // third sends Idle.
    if (interval <= 0) return SendEvent(ActionStateEventId::Idle);
    interval -= machine().delta_time();
}

void PawnRevivalActionState::Exit() {
    BattlePawnActionState::Exit();
    machine().battle_compoment->damege_flag = true;
}

// Change of characters

void PawnCharaChangeOutActionState::Enter() {
    // The controller is replaced before the base Enter, so the setup there and the skill start
    // with the new one in place.
    context().SetController<AllyNPCContoroller>().ChangePlayerController();
    PawnSkillActionState::Enter();
    controller().StopVoice(true);
    controller().StopSkillEffct();
    StartSkill(machine().chara_change_out_skill());
    StepSkill();
}

void PawnCharaChangeOutActionState::Update() {
    // StepSkill returns true while the skill still runs.
    if (StepSkill()) return;
    Hide();
    SendIdle();
}

void PawnCharaChangeOutActionState::Hide() {
    context().SetAlpha(0, true);
    context().object().SetActive(false);
}

void PawnCharaChangeOutActionState::Exit() {
    ExitSkill();
    // Repeats the call from Update, because another event can end the state before the skill is
    // over. Hiding twice sets the same values.
    Hide();
    machine().battle_compoment->system_invincible_flag = false;
}

void PawnCharaChangeInActionState::Enter() {
    visible_time = 0.1f;
    auto& player = context().SetController<PlayerController>();
    l_control_player = &player;
    player.ChangePlayerController(false);
    if (auto hud = PlayerUI::instance()) hud->SetPlayerController(&player);
    PawnSkillActionState::Enter();
    // Kept for Exit, which passes it to the camera.
    look_at_offset = BattleManager::instance()->battle_data_assessor->GetCameraParameters(0).GetOffset(
        PawnSize(parameter().character_size()));
    controller().PlayVoice(BattleReactionVoiceType::Change);
    StartSkill(machine().chara_change_in_skill());
    if (!StepSkill()) return;
    // Invisible from here until Update has counted down `visible_time`; Appear activates the
    // object in the meantime.
    context().SetAlpha(0, true);
    Appear().Forget();
}

Task<> PawnCharaChangeInActionState::Appear() {
    co_await Delay(0.01);
    context().object().SetActive(true);
    // Evaluating with a step of 0 applies the current pose without advancing the animation.
    if (auto animator = context().GetAnimator()) animator->Evaluate(0);
}

// Returns idle, walk or run, depending on the speed that the player's input asks for.
ActionStateEventId PawnCharaChangeInActionState::Pace() const {
    // The limits match `running` and `moving` in LocomotionStates.cpp, so the chosen state doesn't
    // switch again at once for the same speed.
    const float speed = glm::length(controller().GetVelocity());
    if (speed > 0.5f) return ActionStateEventId::Run;
    return speed > 0.1f ? ActionStateEventId::Walk : ActionStateEventId::Idle;
}

void PawnCharaChangeInActionState::Update() {
    // The time counts only while an inserted animation plays. With frames of 0.05 s, two frames
    // use up the 0.1 s and the third makes the character visible.
    if (machine().IsInsertAnimPlay()) {
        if (visible_time <= 0)
            context().SetAlpha(1, true);
        else
            visible_time -= machine().delta_time();
    }
    const Ref<skill::ActiveSkill> skill = machine().current_skill;
    if (!skill || (skill->IsEnd() && IsAnimOver())) return SendEvent(Pace());
    // Once the skill accepts commands, movement input may cut the rest of the animation short.
    if (skill->IsReceptionCommand() && Pace() != ActionStateEventId::Idle) {
        machine().insert_anim().AnimBlendOut();
        return SendEvent(Pace());
    }
    skill->Update(machine().delta_time());
}

// Holds back walking and running until the skill accepts commands or ends. The events that Update
// sends pass, since it sends them only under those conditions or without a skill.
bool PawnCharaChangeInActionState::GuardEvent(int event) {
    const bool isMove = event == int(ActionStateEventId::Walk) || event == int(ActionStateEventId::Run);
    const auto& skill = machine().current_skill;
    return isMove && skill && !skill->IsReceptionCommand() && !skill->IsEnd();
}

void PawnCharaChangeInActionState::Exit() {
    ExitSkill();
    // The callback is taken out of the machine before it runs, so it can't run again at the next
    // change.
    std::exchange(machine().chara_change_in_end, {})();
    // The state may end before Appear or the countdown has finished, so the character is made
    // visible here in any case.
    context().object().SetActive(true);
    context().SetAlpha(1, true);
    machine().battle_compoment->system_invincible_flag = false;
    const auto hud = PlayerUI::instance();
    const auto camera = hud ? hud->camera_controller : nullptr;
    if (camera) camera->SetTarget(&context().object(), look_at_offset, false);
    // TargetSearch runs even without a camera, as it comes first in the condition. Lock-on ends
    // only if the search finds no target.
    if (l_control_player && !l_control_player->TargetSearch(true) && camera && camera->IsLookOn())
        camera->EndLockOn();
    if (auto battle = BattleManager::instance()) battle->ChangeTargetChara(context());
}

// Change to the enemy's next HP gauge

void EnemyHPGaugeChangeActionState::Enter() {
    PawnSkillActionState::Enter();
    enemy = battle_controller.As<EnemyController>();
    // Stop the walking animation, which may still be playing.
    machine().SetAnimParameterFloat("Speed", 0);
    if (!enemy) return SendIdle();
    enemy->DequeueNextEnemyData();
    enemy->ChangeStatus();
    --parameter().current_hp_gauge;
    // The maximum is read after ChangeStatus and the new gauge count, so the refill uses the value
    // that holds for the next gauge.
    parameter().SetCurrentHp(parameter().GetMaxHpBuffContainValue());
    enemy->FallGauge(parameter().GetMaxHpBuffContainValue());
    if (machine().hp_gauge_change_skill()) machine().battle_compoment->system_invincible_flag = true;
    StartSkill(machine().hp_gauge_change_skill());
}

void EnemyHPGaugeChangeActionState::Exit() {
    ExitSkill();
    // Enter sends idle if the controller isn't an EnemyController, and then there is no gauge
    // change to finish.
    if (!enemy) return;
    enemy->HPGaugeChangeEnd();
    enemy->ChangeSkillList();
}

}
