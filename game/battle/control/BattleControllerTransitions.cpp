#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/states/AttackStates.h"
#include "game/battle/pawn/states/ChargedSkillState.h"
#include "game/battle/pawn/states/DamageStates.h"
#include "game/battle/pawn/states/DeathStates.h"
#include "game/battle/pawn/states/GuardStates.h"
#include "game/battle/pawn/states/LocomotionStates.h"

namespace solvane {

using Event = ActionStateEventId;
using Machine = BattlePawnActionStateMachine;

// Each leads to one state, whatever the character does.
static const std::map<Event, Machine::StateClass>& StatesOfEvents() {
    static const std::map<Event, Machine::StateClass> states = {
        {Event::Idle, Machine::Class<PawnIdleActionState>()},
        {Event::Walk, Machine::Class<PawnWalkActionState>()},
        {Event::Run, Machine::Class<PawnRunActionState>()},
        {Event::Attack, Machine::Class<PawnAttackActionState>()},
        {Event::GrappleSkill, Machine::Class<PawnGrappleSkillActionState>()},
        {Event::SASkill, Machine::Class<PawnSASkillActionState>()},
        {Event::SpecialSkill, Machine::Class<PawnSpecialSkillActionState>()},
        {Event::Avoid, Machine::Class<PawnAvoidActionState>()},
        {Event::Guard, Machine::Class<PawnGuardActionState>()},
        {Event::Swoon, Machine::Class<PawnSwoonActionState>()},
        {Event::Flinch, Machine::Class<PawnFlinchActionState>()},
        {Event::BlownAway, Machine::Class<PawnBlownAwayActionState>()},
        {Event::BreakDown, Machine::Class<PawnBreakDownActionState>()},
        {Event::Launcher, Machine::Class<PawnLauncherActionState>()},
        {Event::GrappleDamage, Machine::Class<PawnGrappleDamageActionState>()},
        {Event::ThrowTech, Machine::Class<PawnThrowTechActionState>()},
        {Event::Down, Machine::Class<PawnDownActionState>()},
        {Event::DownLoop, Machine::Class<PawnDownLoopActionState>()},
        {Event::DeadStart, Machine::Class<PawnDeadStartActionState>()},
        {Event::Dead, Machine::Class<PawnDeadActionState>()},
        {Event::Take, Machine::Class<PawnTakeActionState>()},
        {Event::Check, Machine::Class<PawnCheckActionState>()},
        {Event::Trample, Machine::Class<PawnTrampleAttackState>()},
        {Event::TeamAttack, Machine::Class<PawnTeamAttackSkillActionState>()},
        {Event::GuardBreak, Machine::Class<PawnGuardBreakActionState>()},
        {Event::Revival, Machine::Class<PawnRevivalActionState>()},
        {Event::CharaChangeIn, Machine::Class<PawnCharaChangeInActionState>()},
        {Event::CharaChangeOut, Machine::Class<PawnCharaChangeOutActionState>()}};
    return states;
}

// What may follow while a character is in the state of an event. The rest is refused.
static const std::map<Event, std::vector<Event>>& Table() {
    using enum ActionStateEventId;
    static const std::map<Event, std::vector<Event>> table = {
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
        for (Event event : events)
            state_machine->AddTransition(states.at(state), states.at(event), int(event));
    for (Event event : {Event::GrappleDamage, Event::Dead, Event::Revival})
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
