#include "tests/support/Fights.h"
#include "engine/core/Text.h"
#include "tests/support/Doctest.h"

// `make bench` plays a thousand of them.
TEST_CASE("Fights between mixed sides end, and nobody and nothing is left over") {
    for (uint64_t seed : {1, 2}) {
        CAPTURE(seed);
        const AutomaticFight fight(seed);
        CHECK(fmt::format("{}", fmt::join(fight.faults, "\n")) == "");
    }
}
