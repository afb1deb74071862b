#pragma once

#include "engine/core/StateMachine.h"

namespace solvane {

class PawnObject;

// What a character can be told to do. Its machine's table says which state follows.
enum class ActionStateEventId {
    None,
    Idle,
    Walk,
    Run,
    Attack,
    GrappleSkill,
    SASkill,
    SpecialSkill,
    Avoid,
    Guard,
    Swoon,
    Flinch,
    BlownAway,
    BreakDown,
    Launcher,
    GrappleDamage,
    ThrowTech,
    Down,
    DownLoop,
    DeadStart,
    Dead,
    Take,
    Check,
    Talk,
    MapChange,
    Trample,
    TeamAttack,
    GuardBreak,
    Gord,
    HPGaugeChange,
    Anger,
    Revival,
    CharaChangeIn,
    CharaChangeOut
};
ENUM_NAMES(ActionStateEventId, None, Idle, Walk, Run, Attack, GrappleSkill, SASkill, SpecialSkill, Avoid,
           Guard, Swoon, Flinch, BlownAway, BreakDown, Launcher, GrappleDamage, ThrowTech, Down, DownLoop,
           DeadStart, Dead, Take, Check, Talk, MapChange, Trample, TeamAttack, GuardBreak, Gord,
           HPGaugeChange, Anger, Revival, CharaChangeIn, CharaChangeOut)

inline bool IsLocomotion(ActionStateEventId event) {
    return event == ActionStateEventId::Idle || event == ActionStateEventId::Walk ||
           event == ActionStateEventId::Run;
}

// Something that a character does, for as long as its machine stays in it.
class PawnActionState : public StateMachine<PawnObject>::State {};

}
