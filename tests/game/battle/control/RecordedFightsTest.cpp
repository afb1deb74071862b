#include "engine/core/Text.h"
#include "engine/files/DataFolder.h"
#include "tests/support/Doctest.h"
#include "tests/support/Fights.h"

using namespace engine;

namespace {

struct RecordedFight {
    const char* name;
    uint64_t seed;
    Sides sides;
};

const RecordedFight recorded_fights[] = {
    {"duel", 1, {{1001}, {501}}},
    {"boss", 2, {{2001, 1002}, {503}}},
    {"melee", 3, {{1001, 3001, 4001}, {501, 502, 501, 502}}},
};

// Returns only the lines with damage and healing. With the lines about the beginnings of actions, the
// expected files would be far too long.
std::string Hits(const AutomaticFight& fight) {
    std::string hits;
    for (const std::string& line : fight.record)
        if (const char sign = line.at(line.rfind(' ') + 1); sign == '-' || sign == '+') hits += line + "\n";
    return hits;
}

}

// The expected hits are in tests/game/battle/fights. After an intended change to the fighting,
// `RECORD=1 ctest --test-dir build/test -R game-battle` writes them again. Check the differences before
// committing them.
TEST_CASE("recorded fights repeat with exactly the same hits") {
    for (const RecordedFight& recorded : recorded_fights) {
        CAPTURE(recorded.name);
        const std::filesystem::path file = fmt::format("tests/game/battle/fights/{}.txt", recorded.name);
        const std::string hits = Hits(AutomaticFight(recorded.seed, recorded.sides));
        if (std::getenv("RECORD")) WriteFile(file, hits);
        CHECK(hits == std::string(ReadFile(file)));
    }
}

TEST_CASE("a fight that is repeated with the same random seed runs identically, even after other fights") {
    const AutomaticFight first(7), other(8), second(7);
    CHECK(first.record.size() > 100);
    CHECK(first.record != other.record);
    CHECK(first.record == second.record);
}
