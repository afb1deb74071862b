#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// What a number over somebody's head tells of.
NAMED_ENUM(DamageNumberType, None, Enemy, Advantage, DisAdvantage, Critical, EnemyCritical, HPHeel, Injured,
           GuardBreak, EnemyGuardBreak)

}
