#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The meaning of the number over a character.
NAMED_ENUM(DamageNumberType, None, Enemy, Advantage, DisAdvantage, Critical, EnemyCritical, HPHeel, Injured,
           GuardBreak, EnemyGuardBreak)

}
