#include "engine/core/WallClock.h"

namespace engine {

// How many microseconds the clock is ahead of the real time, after a test has set it. All runs of the engine
// in this process share this value.
static std::atomic<int64_t> ahead;

static int64_t RealTime() {
    using namespace std::chrono;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

int64_t WallClock() { return RealTime() + ahead; }
void SetWallClock(DateTime now) { ahead = now.UnixMilliseconds() * 1000 - RealTime(); }

}
