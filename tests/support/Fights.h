#pragma once

#include "tests/support/Arena.h"

// Who meets whom, by their styles and as what enemies.
struct Sides {
    std::vector<int> styles, enemies;

    // One to four against one to six, of all there are. Chance decides.
    static Sides Mixed();
};

// A fight in which everybody acts by himself, from his coming to his going.
struct AutomaticFight {
    explicit AutomaticFight(uint64_t seed, std::optional<Sides> given = {});

    Sides sides;
    double seconds = 0;
    std::vector<std::string> record;
    // What went wrong: who got stuck, and what was left behind.
    std::vector<std::string> faults;
    // That were logged meanwhile, each once.
    std::set<std::string> errors;
};
