#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/states/AttackStates.h"
#include "game/battle/pawn/states/ChargedSkillState.h"
#include "game/battle/pawn/states/DamageStates.h"
#include "game/battle/pawn/states/DeathStates.h"
#include "game/battle/pawn/states/GuardStates.h"
#include "game/battle/pawn/states/LocomotionStates.h"

namespace solvane {

using EventId = ActionStateEventId;
using Machine = BattlePawnActionStateMachine;

// Each leads to one state, whatever the character does.
static const std::map<EventId, Machine::StateClass>& StatesOfEvents() {
    static const std::map<EventId, Machine::StateClass> states = {
        {EventId::Idle, Machine::Class<PawnIdleActionState>()},
        {EventId::Walk, Machine::Class<PawnWalkActionState>()},
        {EventId::Run, Machine::Class<PawnRunActionState>()},
        {EventId::Attack, Machine::Class<PawnAttackActionState>()},
        {EventId::GrappleSkill, Machine::Class<PawnGrappleSkillActionState>()},
        {EventId::SASkill, Machine::Class<PawnSASkillActionState>()},
        {EventId::SpecialSkill, Machine::Class<PawnSpecialSkillActionState>()},
        {EventId::Avoid, Machine::Class<PawnAvoidActionState>()},
        {EventId::Guard, Machine::Class<PawnGuardActionState>()},
        {EventId::Swoon, Machine::Class<PawnSwoonActionState>()},
        {EventId::Flinch, Machine::Class<PawnFlinchActionState>()},
        {EventId::BlownAway, Machine::Class<PawnBlownAwayActionState>()},
        {EventId::BreakDown, Machine::Class<PawnBreakDownActionState>()},
        {EventId::Launcher, Machine::Class<PawnLauncherActionState>()},
        {EventId::GrappleDamage, Machine::Class<PawnGrappleDamageActionState>()},
        {EventId::ThrowTech, Machine::Class<PawnThrowTechActionState>()},
        {EventId::Down, Machine::Class<PawnDownActionState>()},
        {EventId::DownLoop, Machine::Class<PawnDownLoopActionState>()},
        {EventId::DeadStart, Machine::Class<PawnDeadStartActionState>()},
        {EventId::Dead, Machine::Class<PawnDeadActionState>()},
        {EventId::Take, Machine::Class<PawnTakeActionState>()},
        {EventId::Check, Machine::Class<PawnCheckActionState>()},
        {EventId::Trample, Machine::Class<PawnTrampleAttackState>()},
        {EventId::TeamAttack, Machine::Class<PawnTeamAttackSkillActionState>()},
        {EventId::GuardBreak, Machine::Class<PawnGuardBreakActionState>()},
        {EventId::Revival, Machine::Class<PawnRevivalActionState>()},
        {EventId::CharaChangeIn, Machine::Class<PawnCharaChangeInActionState>()},
        {EventId::CharaChangeOut, Machine::Class<PawnCharaChangeOutActionState>()}};
    return states;
}

// What may follow while a character is in the state of an event. The rest is refused.
static const std::map<EventId, std::vector<EventId>>& Table() {
    using enum ActionStateEventId;
    static const std::map<EventId, std::vector<EventId>> table = {
        {Idle, {Walk,  Attack, GrappleSkill, SASkill,    SpecialSkill,  Avoid,         Guard,
                Swoon, Flinch, BlownAway,    BreakDown,  Launcher,      Down,          DeadStart,
                Take,  Check,  Trample,      TeamAttack, CharaChangeIn, CharaChangeOut}},
        {Walk, {Idle,      Run,   Attack, GrappleSkill, SASkill,    SpecialSkill,  Avoid,
                Guard,     Swoon, Flinch, BlownAway,    BreakDown,  Launcher,      Down,
                DeadStart, Take,  Check,  Trample,      TeamAttack, CharaChangeIn, CharaChangeOut}},
        {Run, {Idle,      Walk,  Attack, GrappleSkill, SASkill,    SpecialSkill,  Avoid,
               Guard,     Swoon, Flinch, BlownAway,    BreakDown,  Launcher,      Down,
               DeadStart, Take,  Check,  Trample,      TeamAttack, CharaChangeIn, CharaChangeOut}},
        {Attack,
         {Idle, GrappleSkill, SASkill, SpecialSkill, Avoid, Guard, Swoon, Flinch, BlownAway, BreakDown,
          Launcher, Down, DeadStart, Trample, TeamAttack}},
        {GrappleSkill,
         {Idle, Attack, SASkill, SpecialSkill, Avoid, Guard, Flinch, BlownAway, BreakDown, Launcher, Down,
          DeadStart, Trample, TeamAttack}},
        {SASkill,
         {Idle, Attack, GrappleSkill, SpecialSkill, Avoid, Guard, Swoon, Flinch, BlownAway, BreakDown,
          Launcher, Down, DeadStart, Trample, TeamAttack}},
        {SpecialSkill, {Idle, Attack, GrappleSkill, SASkill, Avoid, Swoon, DeadStart, Trample, TeamAttack}},
        {Trample,
         {Idle, Attack, GrappleSkill, SASkill, SpecialSkill, Avoid, Guard, Flinch, BlownAway, BreakDown,
          Launcher, Down, DeadStart, TeamAttack}},
        {Avoid,
         {Idle, Attack, GrappleSkill, SASkill, SpecialSkill, Guard, Flinch, BlownAway, BreakDown, Launcher,
          Down, DeadStart, Trample, TeamAttack}},
        {TeamAttack, {Idle}},
        {Guard, {Idle, Walk, Run, Avoid, DeadStart, GuardBreak, CharaChangeIn, CharaChangeOut}},
        {GuardBreak, {Idle, Flinch, BlownAway, BreakDown, Launcher, DeadStart}},
        {Swoon, {Idle, Flinch, BlownAway, BreakDown, Launcher, DeadStart}},
        {Flinch, {Idle, Avoid, Flinch, BlownAway, BreakDown, Launcher, Down, DeadStart}},
        {BreakDown, {Idle, Flinch, BlownAway, Down, DownLoop}},
        {BlownAway, {Idle, DownLoop}},
        {Launcher, {Idle, DownLoop}},
        {Down, {DownLoop}},
        {DownLoop, {Idle}},
        {GrappleDamage, {Idle, BlownAway, ThrowTech, DownLoop}},
        {ThrowTech, {Idle}},
        {DeadStart, {Idle, Flinch, BlownAway, BreakDown, Launcher}},
        {Dead, {Idle, CharaChangeIn, CharaChangeOut}},
        {Revival, {Idle}},
        {CharaChangeOut, {Idle, Walk, Run, TeamAttack}},
        {CharaChangeIn,
         {Idle, Walk, Run, Attack, GrappleSkill, SASkill, SpecialSkill, Avoid, Guard, DeadStart,
          TeamAttack}}};
    return table;
}

void BattleController::StateMachineTransitionInitialize() {
    const auto& states = StatesOfEvents();
    for (const auto& [state, events] : Table())
        for (EventId event : events)
            state_machine->AddTransition(states.at(state), states.at(event), int(event));
    for (EventId event : {EventId::GrappleDamage, EventId::Dead, EventId::Revival})
        state_machine->AddAnyTransition(states.at(event), int(event));
}

void BattleController::StartStateSetting() { state_machine->SetStartState<PawnIdleActionState>(); }

// These are asked in every frame.

bool BattleController::IsLocomotionState() const {
    return state_machine && (state_machine->IsCurrentState<PawnIdleActionState>() ||
                             state_machine->IsCurrentState<PawnWalkActionState>() ||
                             state_machine->IsCurrentState<PawnRunActionState>());
}

bool BattleController::IsDownState() const {
    return state_machine && state_machine->IsCurrentState<PawnDownLoopActionState>();
}

}
