#pragma once

#include "game/net/api/StruggleRecords.h"
#include "tests/support/ConflictGame.h"

namespace solvane {
enum class BattleResult : int;
}

// Both teams of a battle.
struct ConflictTeams {
    solvane::ClientAPI::IoTeamStruggleTeamData player;
    solvane::ClientAPI::IoOpponentInfo enemy;

    // Somebody for each place, in one of the formations; chance decides.
    static ConflictTeams Mixed();
    // The opponents are as the player's own, in the same places.
    static ConflictTeams Equal();
    // Gives the opponents twice the power.
    void Strengthen();
};

// A battle that goes on by itself until it is decided.
struct ConflictBout {
    ConflictBout(Game& game, uint64_t seed, const ConflictTeams& teams, int speed = 1);

    solvane::BattleResult result{};
    // Of the fight.
    double seconds = 0;
    // Who still had how many HP after each ten seconds.
    std::vector<std::string> record;
    // What went wrong.
    std::vector<std::string> faults;
};

// A player with all styles, who is nowhere yet.
struct ConflictPlayer : Game {
    ConflictPlayer();
};
