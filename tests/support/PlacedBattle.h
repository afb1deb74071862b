#pragma once

#include "game/battle/flow/BattleContextComponent.h"
#include "tests/support/Doctest.h"
#include "tests/support/FieldGame.h"

// The part of PlacedBattle that doesn't depend on the mode of the battles.
struct AnyPlacedBattle : FieldGame {
    // `enemy_ids` are the enemies that the server lists for the place.
    AnyPlacedBattle(solvane::BattleContextComponent& (*add)(engine::SceneObject&),
                    std::vector<int> enemy_ids);

    // Starts the battle and waits until the fight has begun.
    void Start();
    std::vector<int> Living() const;
    // Kills the first living enemy with this id by one blow.
    void Kill(int enemy_id);
    // Waits for the end of the battle. True if the battle reports `result`, and no other result.
    bool EndsWith(solvane::BattleResult result);
    // The widget of this type on the HUD, even if it is inactive.
    template <class T> T& Shown() { return *hud.SafeAreaObject->GetInChildren<T>(true); }

    const int id = 50001;
    std::vector<solvane::BattleResult> results;

protected:
    solvane::BattleContextComponent& place_;
};

// A place in the field that starts battles. The component `Starter` decides on their mode. No member of the
// party can be killed in them.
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
