#pragma once

#include "game/net/api/CommonRecords.h"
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

// Somebody at the buttons. He sees what is on the screen, and needs a moment for it.
struct Hands {
    explicit Hands(FightingStyle in_style) : style(in_style) {}

    // One look at the fight.
    void Play();

private:
    bool Guard(glm::vec3 place);

    const FightingStyle style;
    double next_press = 0, threat_since = -1, guards_until = -1;
    bool is_guarding = false, sees_it = false;
};

// A party as its player has it when a fight begins.
struct StoryFighter {
    // Of the arena, the ticket's grade.
    int quest = 0, step = 0;
    int player_exp = 0, character_exp = 0;
    int members = 1;
    int style_exp = 0;
    // For each member. Whoever fights alone has none yet.
    std::array<int, 3> equipment = {102001, 102003, 102010};
    int equipment_exp = 0;
    solvane::QuestTypes type = solvane::QuestTypes::Main;

    // Of players who do nothing beside the story.
    static StoryFighter At(int quest);
    // Who has used the experience that the story gives him.
    StoryFighter Upgraded() const;
    // Of players who have won all daily quests since they began: on day 1, 3, 7 or 30.
    static StoryFighter OnDay(int day, solvane::QuestTypes type, int quest);
};

// From the title's end to the first blow.
void GoToFight(Game& game, const StoryFighter& fighter);

// One fight in the whole game, up to its end.
struct StoryFight {
    StoryFight(const StoryFighter& fighter, FightingStyle style, uint64_t seed);

    bool is_won = false;
    double seconds = 0;
    // By all members together, as a share of one member's HP.
    float lost = 0;
    // That a battle event gives for the defeated enemies.
    int points = 0;
};
