#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// Events that make a character change to another action. The latest event also identifies the current action.
NAMED_ENUM(ActionStateEventId, None, Idle, Walk, Run, Attack, GrappleSkill, SASkill, SpecialSkill, Avoid,
           Guard, Swoon, Flinch, BlownAway, BreakDown, Launcher, GrappleDamage, ThrowTech, Down, DownLoop,
           DeadStart, Dead, Take, Check, Talk, MapChange, Trample, TeamAttack, GuardBreak, Gord,
           HPGaugeChange, Anger, Revival, CharaChangeIn, CharaChangeOut)

}
