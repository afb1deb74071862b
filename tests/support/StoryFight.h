#pragma once

#include "tests/support/Game.h"

// How somebody fights.
enum class FightingStyle {
    // Walks to the next enemy and does nothing but punch.
    Punches,
    // Guards when he sees a blow coming, uses his skills, and changes places with a friend.
    Skilled,
    // The game fights for him.
    Automatic
};

// As players come to a quest of the story who do nothing beside it.
struct StoryFighter {
    int quest = 0, step = 0;
    int player_exp = 0, character_exp = 0;
    int members = 1;

    static StoryFighter At(int quest);
    // Who has used the experience that the story gives him.
    StoryFighter Upgraded() const;
};

// From the title's end to the first blow.
void GoToFight(Game& game, const StoryFighter& fighter);

// A fight of the story in the whole game, up to its end.
struct StoryFight {
    StoryFight(const StoryFighter& fighter, FightingStyle style, uint64_t seed);

    bool is_won = false;
    double seconds = 0;
    // By all members together, as a share of one member's HP.
    float lost = 0;
};
