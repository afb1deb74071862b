/*
 * Runs the shared evening playthrough with the gamepad flag set.
 */
#include "tests/support/Evening.h"

TEST_CASE("a new player can play for a whole evening with a gamepad alone, and progress survives restarts") {
    PlayEvening(true);
}
