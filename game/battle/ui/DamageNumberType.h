#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// What the number over a character means.
NAMED_ENUM(DamageNumberType, None, Enemy, Advantage, DisAdvantage, Critical, EnemyCritical, HPHeel, Injured,
           GuardBreak, EnemyGuardBreak)

}
