#pragma once

#include "game/net/api/CommonRecords.h"
#include "tests/support/Game.h"

// How the simulated player fights.
enum class FightingStyle {
    // Walks to the next enemy and does nothing but punch.
    Punches,
    // Guards when a blow comes, uses skills, and switches to another party member when hurt.
    Skilled,
    // Uses the game's automatic battle.
    Automatic
};

// Presses the buttons in a fight like a player who needs a moment to react.
struct Hands {
    explicit Hands(FightingStyle in_style) : style(in_style) {}

    // Chooses the next action and presses its button. Call this in every frame.
    void Play();

private:
    bool Guard(glm::vec3 place);

    const FightingStyle style;
    double next_press = 0, threat_since = -1, guards_until = -1;
    bool is_guarding = false, sees_it = false;
};

// The party and levels with which the player begins a certain fight.
struct StoryFighter {
    // `quest` is the quest's id, or in the arena the grade of the ticket.
    int quest = 0, step = 0;
    int player_exp = 0, character_exp = 0;
    int members = 1;
    int style_exp = 0;
    // The ids of the three pieces of equipment that every member wears, or 0 for empty slots. Ignored if
    // `members` is 1: the player fights alone only at the beginning of the story, and has no equipment yet.
    std::array<int, 3> equipment = {102001, 102003, 102010};
    int equipment_exp = 0;
    solvane::QuestTypes type = solvane::QuestTypes::Main;

    // The party and levels of a player who has played only the story up to the fight of this quest. From
    // quest 2001 on, the party has a third member, whom the player must have added: no tutorial does.
    static StoryFighter At(int quest);
    // Returns this party with all characters at level 19 or higher. Players reach this level if they spend
    // the experience points that the story gives.
    StoryFighter Upgraded() const;
    // The party of a player who has won all daily quests on every day so far. `day` must be 1 (the first day
    // of play), 3, 7 or 30.
    static StoryFighter OnDay(int day, solvane::QuestTypes type, int quest);
};

// Creates the player, starts the quest and plays it until the fight has begun.
void GoToFight(Game& game, const StoryFighter& fighter);

// Starts the complete game and plays one fight in it to the end.
struct StoryFight {
    StoryFight(const StoryFighter& fighter, FightingStyle style, uint64_t seed);

    bool is_won = false;
    double seconds = 0;
    // The lost HP of each member, divided by that member's full HP, and added up for all members.
    float lostHpShare = 0;
    // The points that a battle event gives for the defeated enemies.
    int points = 0;
};
