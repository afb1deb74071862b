#include "engine/core/WallClock.h"
#include "tests/support/Evening.h"

TEST_CASE("a newcomer spends a summer evening by touch, and finds everything as it was") {
    const auto today = engine::DateTime::FromUnixMilliseconds(engine::WallClock() / 1000);
    engine::SetWallClock({2027, 7, 15, 5});
    PlayEvening(false);
    engine::SetWallClock(today);
}
