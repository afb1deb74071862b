/*
 * Runs the shared evening playthrough by touch on a fixed summer date, then sets the clock back.
 */
#include "engine/core/WallClock.h"
#include "tests/support/Evening.h"

TEST_CASE("a new player can play for a whole evening by touch, and the progress survives restarts") {
    const auto today = engine::DateTime::FromUnixMilliseconds(engine::WallClock() / 1000);
    engine::SetWallClock({2027, 7, 15, 5});
    PlayEvening(false);
    engine::SetWallClock(today);
}
