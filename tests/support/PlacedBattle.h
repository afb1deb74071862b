#pragma once

#include "game/battle/flow/BattleContextComponent.h"
#include "tests/support/Doctest.h"
#include "tests/support/FieldGame.h"

// What battles of all modes have; see PlacedBattle.
struct AnyPlacedBattle : FieldGame {
    // The enemies are those whom the server lists for the place.
    AnyPlacedBattle(solvane::BattleContextComponent& (*add)(engine::SceneObject&),
                    std::vector<int> enemy_ids);

    // From the first step to the fight.
    void Start();
    std::vector<int> Living() const;
    // The first of that kind, by one blow.
    void Kill(int enemy_id);
    // Within a while, and no other result before.
    bool EndsWith(solvane::BattleResult result);
    // Over the display.
    template <class T> T& Shown() { return *hud.SafeAreaObject->GetInChildren<T>(true); }

    const int id = 50001;
    std::vector<solvane::BattleResult> results;

protected:
    solvane::BattleContextComponent& place_;
};

// A place in the field that starts battles of one mode, in which nobody of the party falls.
//
//     PlacedBattle<GroupBattleContextComponent> game({501, 502});
//     game.Start();
template <class Starter> struct PlacedBattle : AnyPlacedBattle {
    explicit PlacedBattle(std::vector<int> enemy_ids = {})
        : AnyPlacedBattle(&Add, std::move(enemy_ids)), starter(static_cast<Starter&>(place_)) {}

    Starter& starter;

private:
    static solvane::BattleContextComponent& Add(engine::SceneObject& place) { return place.Add<Starter>(); }
};
