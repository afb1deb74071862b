#include "tests/support/Fights.h"
#include "engine/core/Text.h"
#include "tests/support/Doctest.h"

// Only chosen parties fight here. A fight between random parties, as in `make bench`, may never end: a healer
// can outlast opponents that are too weak.
TEST_CASE("after an automatic fight against several kinds of enemies, no objects are left behind") {
    for (const Sides& sides :
         {Sides{{3001, 4001, 2001}, {553, 563, 533}}, Sides{{3001, 2002, 3001}, {522, 552}}}) {
        CAPTURE(sides.enemies);
        const AutomaticFight fight(1, sides);
        CHECK(fmt::format("{}", fmt::join(fight.faults, "\n")) == "");
    }
}
