#pragma once

#include "tests/support/FieldGame.h"

// How a battle ends. In `EagerClear` the player keeps pressing buttons after the victory. In `InCutIn` the
// battle is won during a cut-in. In `WhileEnemiesLoad` the player retires while more enemies load.
NAMED_ENUM(BattleEnding, Clear, EagerClear, GameOver, Escape, Retire, Retry, TimeUp, BothSidesFall, InCutIn,
           WhileEnemiesLoad)

struct BattleField;

// A row of the table of all kinds of battles in BattleTableTest.cpp.
struct BattleKind {
    const char* name;
    // Starts the battle at `place`, against the enemy group `BattleField::generate_id`.
    void (*begin)(BattleField& field, engine::SceneObject& place);
    std::vector<BattleEnding> endings;
};

// A field in which battles of any kind are played one after the other, each to its end.
struct BattleField : FieldGame {
    BattleField();
    // The id of the group of enemies that the player fights. The server lists enemies in such groups.
    const int generate_id;

    // Plays a battle from its start until the player can move in the field again. Returns false if that takes
    // too long.
    bool Play(const BattleKind& kind, BattleEnding ending);
    using FieldGame::Play;

    // Describes the state of the field in lines: HUD, music, input, camera, fighters and their effects.
    std::set<std::string> DescribeState();
    // Returns how the result of `DescribeState` differs from `before`. Waits up to a minute for the
    // differences to disappear, because the effects of skills take time to end.
    std::string Changes(const std::set<std::string>& before);

    // Creates the enemies around `place`.
    void Spawn(engine::SceneObject& place);

private:
    void PlayEnding(BattleEnding ending, engine::SceneObject& place);
    void KillEnemies();
    // Presses the buttons for a special, a team attack and the pause menu. Returns which of these
    // has begun, or an empty string if the buttons did nothing.
    std::string Press();
    void KillParty();
    // Whether the battle has ended, with all events and requests that follow it. Closes the window that a
    // lost battle opens.
    bool TryEndBattle();
    // Does what the main scene does when it rebuilds the field.
    void Rebuild();
    bool IsBackKeyFree();

    int back_presses = 0;
    // Loads more enemies for `BattleEnding::WhileEnemiesLoad`. `Rebuild` waits until this task has ended.
    Task<> reinforcement;
};
