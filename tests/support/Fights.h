#pragma once

#include "tests/support/Arena.h"

// The two sides of a fight: ids of the party's character styles, and enemy ids.
struct Sides {
    std::vector<int> styles, enemies;

    // One to four random characters against one to six random enemies.
    static Sides Mixed();
};

// Runs a whole fight, from the creation of the fighters to their removal. All fighters act automatically.
struct AutomaticFight {
    explicit AutomaticFight(uint64_t seed, std::optional<Sides> given = {});

    Sides sides;
    double seconds = 0;
    std::vector<std::string> record;
    // Faults of the fight, such as fighters that got stuck, and objects, assets or sounds that remain after
    // the fight.
    std::vector<std::string> faults;
    // The errors logged during the fight, each once.
    std::set<std::string> errors;
};
