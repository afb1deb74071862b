#include "tests/support/Fights.h"

// In a few fights between mixed sides nobody gets stuck, and nothing stays behind. `make bench` plays more.
TEST_CASE("Fights end and leave nothing behind") {
    for (uint64_t seed : {1, 2, 3, 4, 5}) {
        CAPTURE(seed);
        const AutomaticFight fight(seed);
        CHECK(fight.faults == std::vector<std::string>());
    }
}
