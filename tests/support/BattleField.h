#pragma once

#include "tests/support/FieldGame.h"

// How a battle ends, or what happens just then.
NAMED_ENUM(BattleEnding, Clear, EagerClear, GameOver, Escape, Retire, Retry, TimeUp, BothSidesFall, InCutIn,
           WhileEnemiesLoad)

struct BattleField;

// One line for each kind of battle. See BattleTableTest.cpp.
struct BattleKind {
    const char* name;
    // From the place, whose slot in the field has enemies for it.
    void (*begin)(BattleField& field, engine::SceneObject& place);
    std::vector<BattleEnding> endings;
};

// A field in which battles of any kind are played one after the other, each to its end.
struct BattleField : FieldGame {
    BattleField();
    // One that the server knows.
    const int slot;

    // From the beginning until the field is the player's again. False when that takes too long.
    bool Play(const BattleKind& kind, BattleEnding ending);
    using FieldGame::Play;

    // What is heard, shown and pressed, and who is there.
    std::set<std::string> Look();
    // What is otherwise than it was, in lines. What skills have given lasts its time, and so do effects.
    std::string Changes(const std::set<std::string>& before);

    // The enemies of the slot, who stand around the place.
    void Spawn(engine::SceneObject& place);

private:
    void Bring(BattleEnding ending, engine::SceneObject& place);
    void KillEnemies();
    // Presses whatever would cover a victory, and tells what begins.
    std::string Press();
    void KillParty();
    // Chooses the way out where the player is asked.
    bool IsPeace();
    // What the main scene does when it builds the field anew.
    void Rebuild();
    bool IsBackKeyFree();

    int back_presses = 0;
    // More enemies, who come when the battle is over.
    Task<> reinforcement;
};
