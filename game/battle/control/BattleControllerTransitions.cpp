/*
 * Defines which action state can follow which, and on which event. Two constant maps hold the
 * rules: one leads from an event to its state class, the other lists the events that each state
 * accepts. StateMachineTransitionInitialize joins them and registers the result with the state
 * machine, together with three events that are accepted in any state. The event number is the key
 * of each transition, so a new state needs an entry in the first map as well as a row, and its
 * event in the rows that may lead to it.
 */
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/states/AttackStates.h"
#include "game/battle/pawn/states/ChargedSkillState.h"
#include "game/battle/pawn/states/DamageStates.h"
#include "game/battle/pawn/states/DeathStates.h"
#include "game/battle/pawn/states/GuardStates.h"
#include "game/battle/pawn/states/LocomotionStates.h"

namespace solvane {

using ActionEvent = ActionStateEventId;
using Machine = BattlePawnActionStateMachine;

// The state to which each event leads.
static const std::map<ActionEvent, Machine::StateClass>& StatesOfEvents() {
    // Built at the first call and then shared by all characters. Every event that occurs in Table,
    // as a row or inside one, needs an entry here, since the lookup with at() throws for a missing
    // one.
    static const std::map<ActionEvent, Machine::StateClass> states = {
        {ActionEvent::Idle, Machine::Class<PawnIdleActionState>()},
        {ActionEvent::Walk, Machine::Class<PawnWalkActionState>()},
        {ActionEvent::Run, Machine::Class<PawnRunActionState>()},
        {ActionEvent::Attack, Machine::Class<PawnAttackActionState>()},
        {ActionEvent::GrappleSkill, Machine::Class<PawnGrappleSkillActionState>()},
        {ActionEvent::SASkill, Machine::Class<PawnSASkillActionState>()},
        {ActionEvent::SpecialSkill, Machine::Class<PawnSpecialSkillActionState>()},
        {ActionEvent::Avoid, Machine::Class<PawnAvoidActionState>()},
        {ActionEvent::Guard, Machine::Class<PawnGuardActionState>()},
        {ActionEvent::Swoon, Machine::Class<PawnSwoonActionState>()},
        {ActionEvent::Flinch, Machine::Class<PawnFlinchActionState>()},
        {ActionEvent::BlownAway, Machine::Class<PawnBlownAwayActionState>()},
        {ActionEvent::BreakDown, Machine::Class<PawnBreakDownActionState>()},
        {ActionEvent::Launcher, Machine::Class<PawnLauncherActionState>()},
        {ActionEvent::GrappleDamage, Machine::Class<PawnGrappleDamageActionState>()},
        {ActionEvent::ThrowTech, Machine::Class<PawnThrowTechActionState>()},
        {ActionEvent::Down, Machine::Class<PawnDownActionState>()},
        {ActionEvent::DownLoop, Machine::Class<PawnDownLoopActionState>()},
        {ActionEvent::DeadStart, Machine::Class<PawnDeadStartActionState>()},
        {ActionEvent::Dead, Machine::Class<PawnDeadActionState>()},
        {ActionEvent::Take, Machine::Class<PawnTakeActionState>()},
        {ActionEvent::Check, Machine::Class<PawnCheckActionState>()},
        {ActionEvent::Trample, Machine::Class<PawnTrampleAttackState>()},
        {ActionEvent::TeamAttack, Machine::Class<PawnTeamAttackSkillActionState>()},
        {ActionEvent::GuardBreak, Machine::Class<PawnGuardBreakActionState>()},
        {ActionEvent::Revival, Machine::Class<PawnRevivalActionState>()},
        {ActionEvent::CharaChangeIn, Machine::Class<PawnCharaChangeInActionState>()},
        {ActionEvent::CharaChangeOut, Machine::Class<PawnCharaChangeOutActionState>()}};
    return states;
}

// The events that each state accepts. A state is named here by the event that leads to it.
static const std::map<ActionEvent, std::vector<ActionEvent>>& Table() {
    using enum ActionStateEventId;
    // What a row leaves out matters as much as what it lists. Idle has no Run, so a character
    // starts running by way of Walk. Guard lists no hit reactions, only GuardBreak, and no other
    // row lists that event. SpecialSkill leaves out Flinch, BlownAway, BreakDown, Launcher and
    // Down, so such hits don't interrupt it, while Swoon does. Flinch lists itself, so a second
    // hit restarts it. BlownAway and Launcher go on to DownLoop, and DownLoop leads only to Idle.
    static const std::map<ActionEvent, std::vector<ActionEvent>> table = {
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

// Adds one transition for each pair of row and listed event. The Walk in the row of Idle, for
// example, becomes a transition from PawnIdleActionState to PawnWalkActionState with the number of
// Walk.
void BattleController::StateMachineTransitionInitialize() {
    const auto& states = StatesOfEvents();
    for (const auto& [state, events] : Table())
        for (ActionEvent event : events)
            state_machine->AddTransition(states.at(state), states.at(event), int(event));
    // No row lists these three events, so this is the only way into their states. A character in
    // BlownAway doesn't accept DeadStart, for example, but can still go to Dead.
    for (ActionEvent event : {ActionEvent::GrappleDamage, ActionEvent::Dead, ActionEvent::Revival})
        state_machine->AddAnyTransition(states.at(event), int(event));
}

// The first state is Idle, from which Walk, the attacks and the hit reactions can be reached
// directly.
void BattleController::StartStateSetting() { state_machine->SetStartState<PawnIdleActionState>(); }

// These functions are called in every frame, so they compare types: comparing class names would be slow.

bool BattleController::IsLocomotionState() const {
    // Without a state machine the answer is false, so callers may ask before it exists or after it
    // is gone.
    return state_machine && (state_machine->IsCurrentState<PawnIdleActionState>() ||
                             state_machine->IsCurrentState<PawnWalkActionState>() ||
                             state_machine->IsCurrentState<PawnRunActionState>());
}

// Only the lying phase counts. During Down, which leads to DownLoop, the answer is still false.
bool BattleController::IsDownState() const {
    return state_machine && state_machine->IsCurrentState<PawnDownLoopActionState>();
}

}
