#include "game/battle/skill/AvoidSkill.h"

#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/world/PawnObject.h"

namespace solvane::skill {

void AvoidSkill::Enter() {
    ActiveSkill::Enter();
    avoid_delta_time = 0;
}

void AvoidSkill::Update(float in_delta_time) {
    ActiveSkill::Update(in_delta_time);
    if (!avoid_speed_curve) return;
    avoid_delta_time += owner->GetHitStopVelue() * in_delta_time;
    const float speed = avoid_speed_curve->At(avoid_delta_time);
    owner_state_machine->OverrideMoveSpeed(speed);
    // Skip AddPosition at speed 0: OverrideMoveSpeed(0) means the usual speed, so the owner would move at
    // that speed.
    if (speed > 0) owner->AddPosition(vector);
}

void AvoidSkill::Exit() {
    ActiveSkill::Exit();
    avoid_speed_curve.reset();
    owner_state_machine->OverrideMoveSpeed(0);
}

}
