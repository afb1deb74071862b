#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/states/AttackStates.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"

// Handles the player's buttons and stick.
namespace solvane {

void PlayerController::PushActionButton(ButtonActionMapping in_button_action_id) {
    // Drop a release that is still queued, as it belongs to an earlier press.
    if (in_button_action_id == Button::GuardStarted) button_action_mapping.reset(size_t(Button::GuardEnd));
    // If a change to another character still waits for the end of a blow, the newest choice replaces it.
    // Nothing to do for OnCharacterChangeUp, which OperateCharaChange checks first.
    if (in_button_action_id == Button::OnCharacterChangeDown)
        button_action_mapping.reset(size_t(Button::OnCharacterChangeUp));
    button_action_mapping.set(size_t(in_button_action_id));
}

void PlayerController::Action(float in_delta_time) {
    check_button_action_mapping = std::exchange(button_action_mapping, {});
    battle_component->debug_invincible_flag =
        GameDataAccessor::instance()->temp->debug_parameter.player_invincible;
    TakeReleases();
    const bool isOperated = IsOperationBattle() || !IsAuthorityFlag(ChangeAutoPlay);
    state_machine->is_normal_attack_loop = isOperated;
    if (isOperated)
        action_event = {this, [this] { OperationAction(); }};
    else
        action_event = {this, [this] { AutoBattleAction(); }};
    if (player_ui && player_ui->status_icon_list_ui)
        player_ui->status_icon_list_ui->PlayableUpdate(in_delta_time);
    state_machine->normal_attack = false;
    PlayStatusEffectDirect(in_delta_time);
    auto battle = BattleManager::instance();
    if (goad_Collider && IsBattle() && battle && battle->IsBattleState())
        goad_Collider->PlayableUpdate(in_delta_time);
    PartyController::Action(in_delta_time);
}

bool PlayerController::IsOperationBattle() const { return !IsAutoBattle() || IsSteered(); }

bool PlayerController::IsSteered() const {
    const bool isMoving = player_ui && (player_ui->move_vertical != 0 || player_ui->move_horizontal != 0);
    return check_button_action_mapping.any() || isMoving || is_attack_pressed;
}

bool PlayerController::IsAcceptOperationAction() const {
    auto battle = BattleManager::instance();
    return !MainUtility::IsMulti() || !battle || !battle->IsEnableBattlePauseMenu();
}

// Clears the flags of buttons that are no longer held. `Button::Skill` means that the skill button was
// released. Must run before the other input is handled.
void PlayerController::TakeReleases() {
    if (IsPushed(Button::GuardEnd)) is_guard_pressed = false;
    if (IsPushed(Button::AttackHoldEnd)) is_attack_pressed = false;
    if (IsPushed(Button::Skill)) current_hold = false;
}

void PlayerController::ReleaseAll() {
    button_action_mapping.reset();
    is_guard_pressed = is_attack_pressed = current_hold = false;
    if (state_machine) state_machine->normal_attack = false;
}

// Pushes a button again for the next frame. For a blocked button, ResolveAction returns `None`, which has no
// effect.
void PlayerController::Repeat(Button button) { PushActionButton(player_ui->ResolveAction(button)); }

// Buffers the buttons for dodges, skills and team attacks until the running normal attack accepts them:
// repeats the presses in each frame.
void PlayerController::KeepSkills() {
    if (!state_machine->current_normal_attack_skill || state_machine->IsCurrentSkillReceptionCommand())
        return;
    for (Button button : {Button::Avoid, Button::SkillStarted, Button::Skill2, Button::Special,
                          Button::TeamAttackUp, Button::TeamAttackDown})
        if (IsPushed(button)) Repeat(button);
    if (IsPushed(Button::SkillStarted) && IsPushed(Button::Skill)) Repeat(Button::Skill);
}

void PlayerController::OperationAction() {
    state_machine->SetAnimParameterFloat("VelocityZ", 0);
    owner->is_rotation = true;
    current_auto_action_delay_time = start_auto_action_delay;
    if (!player_ui || !player_ui->camera_controller || !player_ui->camera_controller->main_camera) return;
    KeepSkills();
    // Call OperateAttack after the other actions. A held attack button requests a normal attack in every
    // frame, which would block the other actions. Call OperateCharaChange just before: while a change waits,
    // it blocks only attacks, and any other action replaces it.
    if (OperateField() || OperateGuard() || OperateAvoid() || OperateSkills() || OperateTeamAttack() ||
        OperateCharaChange() || OperateAttack() || IsPushed(Button::AttackHoldEnd))
        return;
    if (!player_ui->IsPlayerMove || !IsAcceptOperationAction()) return StopMove();
    Move();
    IntervalLockOnCamera();
}

bool PlayerController::OperateField() {
    for (Button button : {Button::Check, Button::Take}) {
        if (!IsPushed(button)) continue;
        if (auto events = EventManager::instance(); events && IsAcceptOperationAction())
            events->Reaction(button);
        return true;
    }
    return false;
}

bool PlayerController::OperateGuard() {
    const bool isAccepted = IsAcceptOperationAction();
    if (IsPushed(Button::ThrowTech) && (!isAccepted || SendEvent(ActionStateEventId::ThrowTech))) return true;
    if (!IsPushed(Button::GuardStarted) || IsPushed(Button::GuardEnd) ||
        !state_machine->IsGuardSkillAvailable())
        return false;
    if (!isAccepted) {
        is_guard_pressed = false;
        return true;
    }
    if (state_machine->IsCurrentSkillReceptionCommand() && SendEvent(ActionStateEventId::Guard))
        return is_guard_pressed = true;
    // Try again in the next frame, until the guard can start.
    Repeat(Button::GuardStarted);
    return false;
}

bool PlayerController::OperateAvoid() {
    if (!IsPushed(Button::Avoid) || !state_machine->IsCurrentSkillReceptionCommand() ||
        !state_machine->IsAvoidSkillAvailable())
        return false;
    if (!IsAcceptOperationAction()) return true;
    if (!SendEvent(ActionStateEventId::Avoid)) return false;
    const glm::quat view = player_ui->camera_controller->main_camera->transform().Rotation();
    state_machine->avoid_vector =
        glm::inverse(owner->transform().Rotation()) *
        ToGroundDirection(view, player_ui->flick_horizontal, player_ui->flick_vertical);
    return true;
}

bool PlayerController::Launch(ActionStateEventId event) {
    if (!SendEvent(event)) return false;
    CameraEndLockOn();
    StopMove();
    return true;
}

bool PlayerController::OperateCharaChange() {
    const bool isStriking = state_machine->IsCurrentState<PawnAttackActionState>() ||
                            state_machine->IsCurrentState<PawnTrampleAttackState>();
    for (Button button : {Button::OnCharacterChangeUp, Button::OnCharacterChangeDown}) {
        if (!IsPushed(button)) continue;
        const bool isUp = button == Button::OnCharacterChangeUp;
        if (!IsAcceptOperationAction()) return true;
        // Try again in the next frame, until the blow has ended. Meanwhile, OperateAttack isn't called, so a
        // held attack button can't add another blow.
        if (isStriking && player_ui->IsCharaChangeReady(isUp))
            Repeat(button);
        else
            player_ui->ChangePlayerChara(isUp);
        return true;
    }
    return false;
}

bool PlayerController::OperateAttack() {
    const bool isAccepted = IsAcceptOperationAction();
    // An attack must not cut off a skill that still has to strike, as the skill's cooldown is already
    // running.
    const bool isReady =
        state_machine->IsCurrentSkillReceptionCommand() && !state_machine->IsSkillUnfinished();
    const bool isHeld = !IsPushed(Button::AttackHoldEnd);
    if (IsPushed(Button::Trample) && state_machine->trample_attack_skill()) {
        if (!isAccepted) return true;
        is_attack_pressed = isHeld;
        if (isReady && Launch(ActionStateEventId::Trample)) return true;
    }
    if (IsPushed(Button::AttackStarted)) {
        if (isReady) {
            if (!isAccepted) return true;
            // If another normal attack is still running, Launch fails and `normal_attack` stays set. This
            // requests the next attack of the chain.
            state_machine->normal_attack = true;
            if (Launch(ActionStateEventId::Attack)) state_machine->normal_attack = false;
        }
        is_attack_pressed = isHeld;
        return true;
    }
    if (is_attack_pressed && isReady && IsAuthorityFlag(NormalAttackHold)) {
        Repeat(Button::AttackStarted);
        return true;
    }
    return false;
}

bool PlayerController::OperateSkills() {
    const bool isAccepted = IsAcceptOperationAction();
    const bool isReady = state_machine->IsCurrentSkillReceptionCommand();
    if (IsPushed(Button::SkillStarted) && !state_machine->sa_attack_skill_list.empty()) {
        if (!isAccepted) return true;
        if (isReady && state_machine->IsSASkillAvailable()) {
            current_hold = !IsPushed(Button::Skill);
            if (Launch(ActionStateEventId::SASkill)) return true;
        }
        // Try again in the next frame, until the skill can start or the button is released.
        if (state_machine->IsSASkillAvailable() && !IsPushed(Button::Skill)) Repeat(Button::SkillStarted);
    }
    if (IsPushed(Button::Skill2) && isReady && state_machine->grapple_attack_skill()) {
        if (!isAccepted) return true;
        if (state_machine->IsGrappleSkillAvailable() && Launch(ActionStateEventId::GrappleSkill)) return true;
    }
    if (IsPushed(Button::Special) && isReady && state_machine->special_attack_skill()) {
        if (!isAccepted) return true;
        if (GetBattleParameter()->special_gauge >= GameDefine::MAX_ANGER_GAUGE &&
            Launch(ActionStateEventId::SpecialSkill))
            return true;
    }
    return false;
}

bool PlayerController::OperateTeamAttack() {
    for (Button button : {Button::TeamAttackUp, Button::TeamAttackDown}) {
        if (!IsPushed(button) || !state_machine->IsCurrentSkillReceptionCommand()) continue;
        if (IsAcceptOperationAction()) player_ui->TeamAttackSkillFire(button == Button::TeamAttackUp);
        return true;
    }
    return false;
}

// Movement

glm::vec3 PlayerController::ToGroundDirection(glm::quat in_view, float in_horizontal, float in_vertical) {
    glm::vec3 forward = in_view * glm::vec3(0, 0, 1) * glm::vec3(1, 0, 1);
    forward = glm::length(forward) > 1e-5f ? glm::normalize(forward) : glm::vec3(0);
    return in_view * glm::vec3(1, 0, 0) * in_horizontal + forward * in_vertical;
}

void PlayerController::Move() {
    state_machine->input = {player_ui->move_horizontal, state_machine->input.y, player_ui->move_vertical};
    velocity = GetInputVelocity();
}

glm::vec3 PlayerController::GetInputVelocity() const {
    if (!player_ui || !player_ui->camera_controller || !player_ui->camera_controller->main_camera)
        return {0, 0, 0};
    return ToGroundDirection(player_ui->camera_controller->SteeringView(), player_ui->move_horizontal,
                             player_ui->move_vertical);
}

void PlayerController::CameraEndLockOn() {
    if (player_ui && player_ui->camera_controller && player_ui->camera_controller->IsLookOn())
        player_ui->camera_controller->EndLockOn();
}

// Ends the camera's lock-on after some time in certain action states, such as walking.
void PlayerController::IntervalLockOnCamera() {
    const auto& parameter = interval_lock_on_camera_parameter;
    if (!parameter || !IsAuthorityFlag(CameraLookatChange) || IsAutoBattle() || !IsBattle()) return;
    if (std::ranges::find(parameter->action_states, state_machine->CurrentStateName()) ==
        parameter->action_states.end())
        return;
    if (current_lock_on_camera_time >= parameter->interval) {
        current_lock_on_camera_time = 0;
        CameraEndLockOn();
    } else {
        current_lock_on_camera_time += delta_time;
    }
}

}
