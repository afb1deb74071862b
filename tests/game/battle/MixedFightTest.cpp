/*
 * Plays four seeded fights; `FightOut` must return an empty text for each.
 */
#include "tests/support/Doctest.h"
#include "tests/support/MixedFight.h"

TEST_CASE("fights of all kinds come to their end and leave nothing") {
    for (uint64_t seed : {1, 2, 3, 4}) {
        CAPTURE(seed);
        CHECK(FightOut(seed) == "");
    }
}
