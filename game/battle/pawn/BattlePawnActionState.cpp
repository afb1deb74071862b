/*
 * Brackets the actions of a fighter: on entry it binds the state to its state machine and
 * controller, arms the animation-end callback and takes over the pawn's speeds, and on exit it
 * gives the speeds back. The other functions are helpers for derived states, which end an action
 * through SendIdle and so pass the death check first.
 */
#include "game/battle/pawn/BattlePawnActionState.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"

namespace solvane {

void BattlePawnActionState::Bind() {
    state_machine = Ref<StateMachine<PawnObject>>(&stateMachine()).As<BattlePawnActionStateMachine>();
    battle_controller = context().GetController<BattleController>();
}

void BattlePawnActionState::Enter() {
    Bind();
    // Cleared before the callback is set, so an end left over from an earlier run of this state
    // doesn't count.
    anim_end = false;
    machine().battle_anim_end = {this, [this] { anim_end = true; }};
    context().AddPosition({0, 0, 0});
    machine().OverrideMoveSpeed(1);
    machine().OverrideRotationSpeed(1);
}

void BattlePawnActionState::Exit() {
    const auto& idle = machine().current_idle_facial;
    if (IsNextStateLocomotionState() && !context().IsBlendData(idle.get()))
        context().SetFaceEmotionData(idle.get(), true, true, 0.1f);
    machine().OverrideMoveSpeed(0);
    machine().OverrideRotationSpeed(0);
}

void BattlePawnActionState::SendEvent(ActionStateEventId in_state) {
    if (battle_controller) {
        battle_controller->SendEvent(in_state);
    } else {
        // Stored before the event goes out, because Exit of the state being left reads it as the
        // next state.
        machine().current_action_state_id = in_state;
        machine().SendEvent(int(in_state));
    }
}

void BattlePawnActionState::SendIdle() {
    // A dead character whose death event leaves no transition pending is still sent Idle.
    if (!Die()) SendEvent(ActionStateEventId::Idle);
}

bool BattlePawnActionState::Die() {
    if (!battle_controller || !IsDead()) return false;
    // Visible characters play the death animation first. Party members in reserve are hidden, so they skip
    // the animation.
    if (context().object().IsActive())
        battle_controller->SendDeadStartState();
    else
        SendEvent(ActionStateEventId::Dead);
    return machine().IsTransitionPending();
}

// Needs a BattleComponent that has a parameter. IsDead makes that check itself and treats a
// missing parameter as not dead.
BattleParameter& BattlePawnActionState::parameter() const {
    return *machine().battle_compoment->GetBattleParameter();
}

bool BattlePawnActionState::IsDead() const {
    const auto& parameter = machine().battle_compoment->GetBattleParameter();
    return parameter && parameter->IsDead();
}

float BattlePawnActionState::GetFacialBlendTime() const {
    auto battle = BattleManager::instance();
    const bool isThere = battle && battle->battle_data_assessor;
    return isThere ? battle->battle_data_assessor->GetFacialBlendTime() : 0;
}

bool BattlePawnActionState::IsLastHit() {
    auto battle = BattleManager::instance();
    return battle && battle->last_hit_direction->is_last_hit_direction;
}

void BattlePawnActionState::StandStill() {
    machine().insert_anim().Cancel();
    machine().SetAnimParameterFloat("Speed", 0);
    context().AddPosition({0, 0, 0});
}

void BattlePawnActionState::Face(glm::quat in_rotation) {
    // A unit quaternion has length 1 and one of zeros has length 0, so 0.5 tells them apart
    // despite rounding.
    if (glm::length(in_rotation) > 0.5f) context().TurnTo(in_rotation);
}

}
