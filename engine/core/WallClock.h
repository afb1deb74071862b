#pragma once

#include "engine/core/DateTime.h"

namespace engine {

// What the device's clock shows, in microseconds since 1970.
int64_t WallClock();
// For tests: sets the clock to a time in UTC, from which it runs on.
void SetWallClock(DateTime now);

}
