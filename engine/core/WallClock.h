#pragma once

#include "engine/core/DateTime.h"

namespace engine {

// The time of the device's clock, in microseconds since 1970.
int64_t WallClock();
// For tests: sets the clock to a time in UTC, from which it continues.
void SetWallClock(DateTime now);

}
