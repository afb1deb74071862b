#include "tests/support/Evening.h"

TEST_CASE("a newcomer spends an evening by touch, and finds everything as it was") { PlayEvening(false); }
