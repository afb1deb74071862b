#pragma once

#include "game/net/api/StruggleRecords.h"
#include "tests/support/ConflictGame.h"

namespace solvane {
enum class BattleResult : int;
}

struct ConflictTeams {
    solvane::ClientAPI::IoTeamStruggleTeamData player;
    solvane::ClientAPI::IoOpponentInfo enemy;

    // Two teams of random characters, each team in a random formation.
    static ConflictTeams Mixed();
    // Two teams of the same random characters, in the same random formation.
    static ConflictTeams Equal();
    // Gives the opponents twice the power.
    void Strengthen();
};

// Runs a battle between two teams, without input, until it is decided.
struct ConflictBout {
    ConflictBout(Game& game, uint64_t seed, const ConflictTeams& teams, int speed = 1);

    solvane::BattleResult result{};
    // The length of the battle in game time.
    double seconds = 0;
    // The HP of all fighters after every ten seconds and at the end.
    std::vector<std::string> record;
    // Faults of the battle, such as a dead fighter that is still standing.
    std::vector<std::string> faults;
};

// A game at the title screen. The player owns all characters in all their styles.
struct ConflictPlayer : Game {
    ConflictPlayer();
};
