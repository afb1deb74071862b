/*
 * Prints the record of one arena fight; an `a` in the environment variable SCRATCH sets the flag
 * passed with the member.
 */
#include "tests/support/Arena.h"

using namespace solvane;

TEST_CASE("scratch") {
    const char* text = std::getenv("SCRATCH");
    Arena arena(7);
    arena.AddMember(1001, {0, 0, 0}, text && std::string(text).find('a') != std::string::npos);
    arena.AddEnemies({501, 502}, {0, 0, 3});
    arena.Start();
    arena.FightToTheEnd(60);
    arena.Fight(5);
    for (auto& line : arena.record) fmt::print("{}\n", line);
}
