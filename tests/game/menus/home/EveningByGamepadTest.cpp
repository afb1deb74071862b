#include "tests/support/Evening.h"

TEST_CASE("a newcomer spends an evening with a gamepad alone, and finds everything as it was") {
    PlayEvening(true);
}
