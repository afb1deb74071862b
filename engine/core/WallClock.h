#pragma once

#include "engine/core/DateTime.h"

namespace engine {

// What the device's clock shows, in microseconds since 1970.
int64_t WallClock();
// For tests: it goes on from that time, in UTC.
void SetWallClock(DateTime now);

}
