#include "game/battle/pawn/states/LocomotionStates.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"

namespace solvane {

using Key = PawnActionStateMachine::AnimParameterKeyName;

// Speeds from which a character walks, and from which it runs.
static constexpr float moving = 0.1f, running = 0.5f;

void PawnIdleActionState::Enter() {
    Bind();
    context().AddPosition({0, 0, 0});
    speed = machine().GetAnimParameterFloat(Key::Idle) > moving ? 0.3f : 0;
    if (battle_controller) battle_controller->SetDown(false);
    machine().SetAnimParameterFloat(PawnActionStateMachine::Speed, Key::Idle, speed);
}

void PawnIdleActionState::Update() {
    if (!battle_controller) return;
    // The character may have died of a status effect, or in a state that can't start the death animation.
    if (Die()) return;
    const BattleParameter* parameter = battle_controller->GetBattleParameter();
    if (parameter && parameter->IsSwoon()) return SendEvent(ActionStateEventId::Swoon);
    if (glm::length(battle_controller->GetVelocity()) > moving) return SendEvent(ActionStateEventId::Walk);
    speed = std::max(0.0f, speed - machine().delta_time());
    machine().SetAnimParameterFloat(PawnActionStateMachine::Speed, Key::Idle, speed);
}

// The animator's "Speed" is relative to the character's full speed. "Slow" is 0 from 2.5 m/s on, and 1 at a
// standstill. It lets slow characters walk, which would otherwise run on the spot.
void PawnMoveActionState::ShowPace() {
    constexpr float brisk = 2.5f;
    const float pace = glm::length(context().GetVelocity() * glm::vec3(1, 0, 1));
    machine().SetAnimParameterFloat("Slow", 1 - std::min(pace / brisk, 1.0f));
}

void PawnMoveActionState::Enter() {
    Bind();
    // Exit of the previous state has reset "Slow". Patrolling enemies often change between walking and
    // running.
    ShowPace();
}

void PawnMoveActionState::Update() {
    if (!battle_controller || Die()) return;
    context().move_speed_buff = machine().move_speed_buff;
    const glm::vec3 velocity = battle_controller->GetVelocity();
    const float speed = glm::length(velocity);
    if (const auto next = Next(speed); next != ActionStateEventId::None) return SendEvent(next);
    context().AddPosition(velocity);
    context().RotateToVelocityDirection(velocity);
    machine().SetAnimParameterFloat(PawnActionStateMachine::Speed, Key::Walk, speed);
    ShowPace();
}

void PawnMoveActionState::Exit() {
    context().move_speed_buff = 1;
    machine().SetAnimParameterFloat("Slow", 0);
}

ActionStateEventId PawnWalkActionState::Next(float speed) const {
    if (speed < moving) return ActionStateEventId::Idle;
    return speed > running ? ActionStateEventId::Run : ActionStateEventId::None;
}

ActionStateEventId PawnRunActionState::Next(float speed) const {
    if (speed < moving) return ActionStateEventId::Idle;
    return speed < running ? ActionStateEventId::Walk : ActionStateEventId::None;
}

void PawnMapChangeActionState::Update() {
    constexpr float near = 0.5f;
    auto& machine = static_cast<PawnActionStateMachine&>(stateMachine());
    const glm::vec3 way = machine.map_change_move_goal - context().transform().Position();
    if (glm::length(way) <= near) {
        machine.SendEvent(int(ActionStateEventId::Idle));
        return;
    }
    const glm::vec3 velocity = glm::normalize(way);
    context().AddPosition(velocity);
    context().RotateToVelocityDirection(velocity);
    machine.SetAnimParameterFloat(Key::Run, 1);
}

}
