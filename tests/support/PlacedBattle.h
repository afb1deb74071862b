#pragma once

#include "game/battle/flow/BattleContextComponent.h"
#include "tests/support/Doctest.h"
#include "tests/support/FieldGame.h"

// The part of PlacedBattle that doesn't depend on the template parameter `Starter`.
struct AnyPlacedBattle : FieldGame {
    // `add` adds the component that starts the battle. `enemy_ids` are the battle's enemies.
    AnyPlacedBattle(solvane::BattleContextComponent& (*add)(engine::SceneObject&),
                    std::vector<int> enemy_ids);

    // Starts the battle and waits until the fight has begun.
    void Start();
    std::vector<int> Living() const;
    // Kills the first living enemy with this id by one blow.
    void Kill(int enemy_id);
    // Waits for the end of the battle. True if the battle reports `result`, and no other result.
    bool WaitForEnd(solvane::BattleResult result);
    // The widget of this type on the HUD, even if it is inactive.
    template <class T> T& HudWidget() { return *hud.SafeAreaObject->GetInChildren<T>(true); }

    const int id = 50001;
    std::vector<solvane::BattleResult> results;

protected:
    solvane::BattleContextComponent& place_;
};

// A field with one battle, which the component `Starter` starts. No member of the party can be killed in the
// battle.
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
